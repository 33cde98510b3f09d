/** What a notification is about: people choose by these what reaches them, and how. */
export type NotifyKind =
  | 'assigned'
  | 'review'
  | 'decision'
  | 'overdue'
  | 'due'
  | 'mention'
  | 'projects'
  | 'leads'
  | 'time'
  | 'documents'
  | 'hiring'
  | 'interview'
  | 'chat'
  | 'progress'
  | 'team'
  | 'gate'
  | 'general'
  | 'security'

/** Those that chat channels can hear of, in the order in which they are offered. */
export const CHANNEL_KINDS = [
  'review',
  'decision',
  'gate',
  'assigned',
  'overdue',
  'progress',
  'team',
  'leads',
  'due',
  'general',
] as const satisfies NotifyKind[]
export type ChannelKind = (typeof CHANNEL_KINDS)[number]

export const CHANNELS = ['app', 'email', 'push'] as const
export type Channel = (typeof CHANNELS)[number]
export type Channels = Record<Channel, boolean>
