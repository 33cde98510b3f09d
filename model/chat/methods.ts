import type { FileRef } from '../kernel/files'
import type { Traits } from '../traits'
import type {
  CardRef,
  ChatActivityItem,
  ChatChannel,
  ChatMessage,
  ChatPerson,
  ChatReaction,
  ChatSendPayload,
  ChatStart,
  MessageCard,
  MessagePage,
  MessageReceipts,
  NotifyLevel,
  Reaction,
  SearchFilters,
  ThreadPage,
} from './chat'

export interface ChatMethods {
  'chat.boot'(): ChatStart
  'chat.people'(): ChatPerson[]

  /** the newest page, or the one before, after or around a message */
  'chat.messages'(
    channel: string,
    where: { before?: number; after?: number; around?: number; limit?: number },
  ): MessagePage
  /** the newest answers, or those before one of them */
  'chat.thread'(root: number, where?: { before: number }): ThreadPage
  'chat.pins'(channel: string): ChatMessage[]
  'chat.saved'(): ChatMessage[]
  'chat.search'(text: string, filters: SearchFilters): ChatMessage[]
  'chat.receipts'(message: number): MessageReceipts
  /** as their reader may see them, in the same order */
  'chat.cards'(cards: CardRef[]): MessageCard[]
  'chat.share.find'(text: string): MessageCard[]
  /** answers shared leave as it was seen, and brings the card as it is now */
  'chat.card.decide'(leave: string, choice: 'approve' | 'reject', reason: string, seen: number): MessageCard

  'chat.send'(message: ChatSendPayload): ChatMessage
  /** the same to each of several people, alone */
  'chat.send.each'(people: string[], text: string, clientId: string): void
  'chat.upload'(content: string, name: string, mime: string): FileRef & { id: string }
  'chat.edit'(message: number, text: string, mentions: string[]): ChatMessage
  'chat.delete'(message: number): void
  'chat.react'(message: number, emoji: Reaction, on: boolean): ChatReaction[]
  'chat.pin'(message: number, on: boolean): void
  'chat.save'(message: number, on: boolean): void
  /** a message with a button to join; the link is that of a meeting that somebody opened, or empty to open one */
  'chat.call'(channel: string, link: string): void

  'chat.read'(channel: string, upTo: number): void
  'chat.unread'(channel: string): void
  'chat.delivered'(marks: { c: string; upTo: number }[]): void
  'chat.typing'(channel: string, thread: number | null): void

  'chat.activity'(asked: { view: 'unread' | 'all' }): ChatActivityItem[]
  'chat.activity.mark'(ids: string[], change: { read: true }): void

  /** the conversation of exactly these people and whoever asks, as it is or made now */
  'chat.dm.open'(people: string[]): { id: string }
  'chat.channel.create'(channel: { name: string; about: string; private: boolean; members: string[] }): {
    id: string
  }
  'chat.channel.update'(change: { id: string; name?: string; about?: string; private?: boolean }): void
  'chat.channel.prefs'(channel: string, prefs: { notify?: NotifyLevel; starred?: boolean }): void
  'chat.channel.members'(channel: string, add: string[], remove: string[]): void
  'chat.channel.join'(channel: string): void
  'chat.channel.leave'(channel: string): void
  'chat.channel.archive'(channel: string, on: boolean): void
  'chat.archived'(): ChatChannel[]

  'chat.settings'(): { receipts: boolean }
  'chat.settings.save'(settings: { receipts: boolean }): { receipts: boolean }
}

export const chatTraits = {
  'chat.boot': 'read anew',
  'chat.people': 'read',
  'chat.messages': 'read anew',
  'chat.thread': 'read anew',
  'chat.pins': 'read anew',
  'chat.saved': 'read anew',
  'chat.search': 'read apart',
  'chat.receipts': 'read anew',
  'chat.cards': 'read anew',
  'chat.share.find': 'read apart',
  'chat.activity': 'read anew',
  'chat.archived': 'read anew',
  'chat.settings': 'read anew',
  // it leaves nothing behind but what others hear at once
  'chat.typing': 'change',
} as const satisfies Traits<ChatMethods>
