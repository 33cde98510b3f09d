import type { ReactNode } from 'react'
import type { ChatBoot } from '../../../model/chat/chat'

/** What the chat page shows beside its list. */
export type ChatView = 'chats' | 'activity' | 'saved'

/** The dialogs that its New menu opens: a message, a channel, the channels there are, and settings. */
export type ChatDialog = 'dm' | 'channel' | 'browse' | 'settings'

export interface ConversationListProps {
  boot: ChatBoot
  /** the open conversation; empty when none is */
  active: string
  view: ChatView
  setView(view: ChatView): void
  onOpen(channel: string): void
  onNew(dialog: ChatDialog): void
  search: string
  setSearch(text: string): void
  /** what was found; on a phone it stands below the search, where people go on typing */
  results?: ReactNode
}
