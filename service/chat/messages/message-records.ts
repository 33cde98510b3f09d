import type { CardRef, MessageKind } from '../../../model/chat/chat'
import { kind } from '../../kernel/store/kind'

export interface Message {
  /** also its id: what comes later has a higher one */
  no: number
  channel: string
  /** stands in the conversation itself, not only in a thread */
  isMain: boolean
  /** which of those in the conversation it is; system lines share that of the one before */
  place: number
  /** the first message of its thread */
  parent: number
  author: string
  kind: MessageKind
  body: string
  mentions: string[]
  mentionAll: boolean
  quote: number
  cards: CardRef[]
  files: SentFile[]
  /** drafted with the assistant */
  vexo?: true | undefined
  fileNames: string[]
  /** who reacted, by emoji */
  reactions: Record<string, string[]>
  /** its author and the id that their device gave it: a second try finds the first */
  sentAs: string
  at: string
  edited: boolean
  deleted: boolean
  pinnedAt: string
  replies: number
  lastReplyAt: string
}

interface SentFile {
  id: string
  w?: number | undefined
  h?: number | undefined
  secs?: number | undefined
}

export const Messages = kind<Message>('chat_message', {
  area: null,
  about: 'author',
  outlives: true,
  personal: ['body', 'fileNames'],
  download: false,
  columns: ['no', 'channel', 'isMain', 'parent', 'author', 'at', 'pinnedAt', 'kind', 'deleted'],
  unique: ['sentAs'],
  indexes: [
    ['channel', 'isMain', 'no'],
    ['channel', 'isMain', 'at'],
    ['channel', 'isMain', 'deleted', 'no'],
    ['parent', 'no'],
    ['channel', 'pinnedAt'],
    ['author', 'at'],
  ],
  foundBy: { texts: ['body', 'fileNames'], asHeard: true, within: ['channel'], unless: 'deleted' },
})

/** What concerns somebody: a mention, an answer to them, a message to them alone. */
interface Activity {
  person: string
  channel: string
  message: number
  kind: 'mention' | 'reply' | 'dm'
  at: string
  isRead: boolean
  /** they read its conversation since, but not the thread where it stands: it waits in Activity alone */
  isPassed?: boolean
}

export const Activities = kind<Activity>('chat_activity', {
  area: null,
  about: 'person',
  download: false,
  columns: ['person', 'channel', 'message', 'kind', 'isRead', 'isPassed', 'at'],
  indexes: [['person', 'isRead', 'channel'], ['person', 'at'], ['message']],
})

interface Saved {
  person: string
  message: number
  at: string
}

/** What somebody wants to come back to; by person and message. */
export const SavedMessages = kind<Saved>('chat_saved', {
  area: null,
  about: 'person',
  download: false,
  columns: ['person', 'message', 'at'],
  indexes: [
    ['person', 'at'],
    ['person', 'message'],
  ],
})

/** By person. */
export const ChatSettings = kind<{ person: string; receipts: boolean }>('chat_settings', {
  area: null,
  about: 'person',
  download: false,
  columns: ['person'],
  indexes: [['person']],
})
