import type { ChatMessage, ChatReaction } from '../../../model/chat/chat'
import type { ChatEvent } from '../data/chat-store'

/** What others did to messages that are on screen; what is one's own stays as it is here. */
export function changedBy(messages: ChatMessage[], event: ChatEvent, me: string): ChatMessage[] {
  const change = (id: number, fields: (message: ChatMessage) => Partial<ChatMessage>) =>
    messages.map(message => (message.id === id ? { ...message, ...fields(message) } : message))
  switch (event.t) {
    case 'chat.update':
      return change(event.message.id, ({ clientId, cards, reactions, saved }) => ({
        ...event.message,
        ...{ clientId, cards, reactions, saved },
      }))
    case 'chat.delete':
      return withoutQuotes(
        change(event.id, () => ({ deleted: true, body: '', files: [], cards: [], reactions: [] })),
        event.id,
      )
    case 'chat.react':
      return event.by === me
        ? messages
        : change(event.id, ({ reactions }) => ({ reactions: withOwn(event.reactions, reactions) }))
    case 'chat.pin':
      return change(event.id, () => ({ pinned: event.on }))
    case 'chat.thread':
      return change(event.parentId, () => ({ replies: event.replies, lastReplyAt: event.lastReplyAt }))
    default:
      return messages
  }
}

/** What was deleted isn't read in the answers to it either. */
const withoutQuotes = (messages: ChatMessage[], deleted: number) =>
  messages.map(message =>
    message.quote?.id === deleted
      ? { ...message, quote: { ...message.quote, deleted: true, body: '', files: 0 } }
      : message,
  )

const withOwn = (reactions: ChatReaction[], before: ChatReaction[]) =>
  reactions.map(reaction => ({
    ...reaction,
    mine: before.some(({ emoji, mine }) => mine && emoji === reaction.emoji),
  }))
