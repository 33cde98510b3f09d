import type { ChatMessage, MessageCard, Reaction } from '../../../model/chat/chat'

/** What somebody can do with a message; what is absent isn't offered there. */
export interface MessageActions {
  react(message: ChatMessage, emoji: Reaction, on: boolean): void
  /** whether it was saved; what went wrong is said */
  edit(message: ChatMessage, text: string, mentions: string[]): Promise<boolean>
  remove(message: ChatMessage, mine: boolean): void
  pin(message: ChatMessage): void
  save(message: ChatMessage): void
  retry(message: ChatMessage): void
  openCard(card: MessageCard): void
  /** whether it was decided; what went wrong is said */
  decide(card: MessageCard, choice: 'approve' | 'reject', reason: string): Promise<boolean>
  thread?: ((message: ChatMessage) => void) | undefined
  quote?: ((message: ChatMessage) => void) | undefined
  forward?: ((message: ChatMessage) => void) | undefined
  /** to the message that was quoted */
  jump?: ((id: number) => void) | undefined
  discard?: ((message: ChatMessage) => void) | undefined
  info?: ((message: ChatMessage) => void) | undefined
  /** has the assistant make a work item of it */
  task?: ((message: ChatMessage) => void) | undefined
}

export type TickState = 'sending' | 'failed' | 'sent' | 'delivered' | 'read'
