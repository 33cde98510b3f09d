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

export const CHANNELS = ['app', 'email', 'push'] as const
export type Channel = (typeof CHANNELS)[number]
export type Channels = Record<Channel, boolean>
