import type { MessagePreview, NotifyLevel } from '../../../model/chat/chat'
import { kind } from '../../kernel/store/kind'

/** A conversation: a channel, or a direct message of a few people. */
export interface Channel {
  kind: 'channel' | 'dm'
  auto: '' | 'general' | 'announce' | 'dept'
  department: string
  name: string
  about: string
  private: boolean
  /** the last message from before it was made public */
  privateUpTo?: number
  archived: boolean
  by: string
  /** who is in a direct message; nobody joins or leaves it */
  people: string[]
  /** the same in one text, so that the same people share one conversation; its own id for channels */
  peopleKey: string
  /** how many messages it has, threads aside: each knows its place among them */
  count: number
  lastId: number
  last: LastMessage | null
}

/** Who wrote it is named when it is read: they may be erased by then. */
export type LastMessage = Omit<MessagePreview, 'author'>

export function unnamed({ author: _author, ...last }: MessagePreview): LastMessage {
  return last
}

export type Conversation = Channel & { id: string }

export const Channels = kind<Channel>('chat_channel', {
  area: null,
  personal: ['name', 'about', 'last'],
  download: false,
  columns: ['kind', 'private', 'archived'],
  unique: ['peopleKey'],
  indexes: [['kind', 'private', 'archived'], ['archived']],
  upgrades: [({ last, ...channel }) => ({ ...channel, last: last && unnamed(last) })],
})

/** Somebody got on in a conversation, from one message to another. */
export interface Progress {
  after: number
  to: number
  at: string
}

/** What a conversation is to one person. */
export interface Membership {
  channel: string
  person: string
  /** of a channel that people join; the others know by themselves who is in them */
  joined: boolean
  /** when they last joined; those without it came before it was written down */
  since?: string
  /** that of the channel when they joined: they read what came after it */
  privateUpTo?: number
  /** the last message when they left */
  leftAt?: number
  notify: NotifyLevel | 'default'
  starred: boolean
  /** the highest message that they read, and its place in the conversation */
  read: number
  place: number
  /** what they wrote after it themselves */
  own: number
  delivered: number
  /** when that was, lately */
  reads?: Progress[]
  deliveries?: Progress[]
  /** marked as unread by themselves */
  isMarked: boolean
}

export const Memberships = kind<Membership>('chat_member', {
  area: null,
  about: 'person',
  download: false,
  columns: ['channel', 'person', 'joined', 'notify'],
  indexes: [['person'], ['channel', 'joined'], ['channel', 'notify']],
})

export const membershipId = (channel: string, person: string) => `${channel}:${person}`
