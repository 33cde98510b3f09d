import type { ChatMessage, MessageCard, MessageFile } from '../../../model/chat/chat'

/** A finished message, before it is sent. */
export interface MessageDraft {
  body: string
  files: MessageFile[]
  cards: Pick<MessageCard, 'type' | 'id' | 'title'>[]
  mentions: string[]
  quote: ChatMessage | undefined
  clientId: string
}
