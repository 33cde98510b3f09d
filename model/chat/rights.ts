/** What people write to each other is shown to nobody in their place. */
export const CHATS = {
  role: 'member',
  module: 'chat',
  personal: 'Messages are shown only to those who wrote or got them.',
} as const
