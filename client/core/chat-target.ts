import { personalTabStorage } from './personal-storage'

const KEY = 'vkx-chat-target'

/** The message box that a drafted text goes to: `chat:` and a conversation, or `thread:` and a message. */
export const getChatTarget = () => personalTabStorage.get<string>(KEY) ?? ''
export const setChatTarget = (target: string) => personalTabStorage.set(KEY, target)
