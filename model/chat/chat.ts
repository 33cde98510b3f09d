import type { FileRef } from '../kernel/files'

/** Somebody to talk to. */
export interface ChatPerson {
  id: string
  name: string
  title: string
  /** on leave today */
  away: boolean
  /** may be added to groups and channels by whoever asks */
  addable: boolean
}

/** What the app knows of its reader's chat as it starts. */
export interface ChatStart {
  me: {
    id: string
    name: string
    /** an owner or People admin */
    admin: boolean
    /** may start channels and groups, and add people to them */
    groups: boolean
  }
  channels: ChatChannel[]
  /** how much of what concerns them they haven't seen */
  activity: number
  /** calls can open a meeting of their own, in the company's calendar */
  meet: boolean
}

export type ChatBoot = ChatStart & { people: ChatPerson[] }

export const NOTIFY_LEVELS = ['all', 'mentions', 'none'] as const
export type NotifyLevel = (typeof NOTIFY_LEVELS)[number]

/** A conversation, as its reader sees it. */
export interface ChatChannel {
  id: string
  /** `dm` is a direct message, to one person or a few */
  kind: 'channel' | 'dm'
  name: string
  about: string
  /** one that fills itself: the whole company, its announcements, or a department */
  auto?: 'general' | 'announce' | 'dept' | undefined
  private: boolean
  /** only owners and People admins write there */
  posting?: 'admins' | undefined
  member: boolean
  canManage: boolean
  archived: boolean
  starred: boolean
  notify: NotifyLevel | 'default'
  /** who else is in a direct message */
  others: string[]
  /** how many are in it */
  members: number
  unread: number
  mentions: number
  lastId: number
  lastRead: number
  last?: MessagePreview | undefined
}

export interface MessagePreview {
  by: string
  author: string
  kind: MessageKind
  text: string
  at: string
  deleted: boolean
}

export type MessageKind = 'text' | 'call' | 'system'

export interface ChatMessage {
  /** grows with time; below 0 for one that is still on its way */
  id: number
  clientId: string
  channelId: string
  authorId: string
  author: string
  kind: MessageKind
  body: string
  mentions: string[]
  mentionAll: boolean
  files: MessageFile[]
  reactions: ChatReaction[]
  cards: MessageCard[]
  /** drafted with the assistant, sent by its author */
  vexo?: boolean | undefined
  quote: MessageQuote | null
  /** the first message of the thread in which it answers */
  parentId: number | null
  /** an answer that was also posted to the conversation */
  alsoChannel: boolean
  replies: number
  lastReplyAt: string | null
  edited: boolean
  deleted: boolean
  pinned: boolean
  saved: boolean
  at: string
  /** on this device only */
  local?: 'sending' | 'failed' | undefined
}

export type MessageFile = FileRef & {
  id: string
  w?: number | undefined
  h?: number | undefined
  secs?: number | undefined
}

export interface ChatReaction {
  emoji: string
  n: number
  mine: boolean
  names: string[]
}

/** Some are drawn in colour only with the sign after them. */
export const REACTION_SET = [
  ...(['👍', '❤️', '😂', '🎉', '✅', '👀', '🙏', '🔥', '💯', '😮', '😢', '🙌'] as const),
  ...(['👏', '🤝', '💡', '⏳', '🚀', '😊', '🤔', '👌', '❌', '⚠️', '📌', '☕'] as const),
] as const
export const QUICK_REACTIONS = REACTION_SET.slice(0, 3)
export type Reaction = (typeof REACTION_SET)[number]

export interface MessageQuote {
  id: number
  author: string
  body: string
  deleted: boolean
  files: number
}

export const CARD_TYPES = ['issue', 'leave', 'document', 'person'] as const
export type CardType = (typeof CARD_TYPES)[number]

export interface CardRef {
  type: CardType
  id: string
}

/** A record that was shared, as its reader may see it. */
export interface CardField {
  k: string
  v: string
  tone?: 'warn' | 'bad' | 'info' | 'neutral' | undefined
}

export interface MessageCard extends CardRef {
  key?: string | undefined
  title: string
  sub?: string | undefined
  fields?: CardField[] | undefined
  link?: { page: string; params: Record<string, string> } | undefined
  status?: { word: string; tone: 'neutral' | 'good' | 'warn' | 'bad' } | undefined
  /** of a request that its reader can answer here; goes back with the answer, so that what is decided is what was seen */
  decidable?: { rev: number } | undefined
  /** its details are still on their way */
  pending?: boolean | undefined
  restricted?: boolean | undefined
}

export interface MessagePage {
  /** the oldest first */
  messages: ChatMessage[]
  older: boolean
  newer: boolean
  /** who is in the conversation; nothing where that is everybody */
  members?: string[] | undefined
  /** how far the others are; nothing where they are too many to tell */
  receipts?: { on: boolean; marks: ReceiptMark[] } | undefined
}

export interface ThreadPage {
  root: ChatMessage
  /** the oldest first */
  replies: ChatMessage[]
  older: boolean
}

/** The highest message that reached somebody's devices, and the highest that they read. */
export interface ReceiptMark {
  id: string
  d: number
  r: number
}

/** In larger conversations nobody is told of each reader. */
export const MOST_WITH_RECEIPTS = 50
/** In larger channels only owners and People admins call everybody. */
export const MOST_CALLED = 20

export const LONGEST_MESSAGE = 12_000
export const MOST_FILES = 10
export const MOST_CARDS = 5

/** What people write, as it is sent. */
export interface ChatSendPayload {
  channelId: string
  /** in place of the conversation: somebody whom the author writes to alone */
  to?: string | undefined
  body: string
  /** the same again is the same message: a second try never doubles it */
  clientId: string
  files: string[]
  /** seconds of voice notes, by file */
  secs: Record<string, number>
  /** width and height of pictures, by file */
  dims: Record<string, [w: number, h: number]>
  cards: CardRef[]
  mentions: string[]
  quoteId: number | null
  parentId: number | null
  alsoChannel: boolean
  vexo?: boolean | undefined
}

export interface ChatActivityItem {
  id: string
  kind: 'mention' | 'reply' | 'dm'
  read: boolean
  channel?: Pick<ChatChannel, 'id' | 'kind' | 'name'> | undefined
  message: ChatMessage
}

export interface MessageReceipts {
  read: Receipt[]
  delivered: Receipt[]
  waiting: Receipt[]
  /** whether whoever asks lets others see what they read */
  receipts: boolean
}

export interface Receipt {
  id: string
  name: string
  /** none once it's long ago */
  at?: string | undefined
}

export interface SearchFilters {
  limit?: number | undefined
  channelId?: string | undefined
  authorId?: string | undefined
  from?: string | undefined
  to?: string | undefined
  /** only messages older than this one */
  before?: number | undefined
}

/** Whether somebody who is in a conversation may write in it, threads aside. */
export const mayPost = (
  { member, archived, posting }: Pick<ChatChannel, 'member' | 'archived' | 'posting'>,
  isAdmin: boolean,
) => member && !archived && (posting !== 'admins' || isAdmin)

/** "default" means everything in a direct message, and mentions in a channel. */
export const notifyLevelOf = ({ notify, kind }: Pick<ChatChannel, 'notify' | 'kind'>): NotifyLevel =>
  notify === 'default' ? (kind === 'dm' ? 'all' : 'mentions') : notify
