/*
 * Applies one event from the chat stream to the list of messages on screen and returns the list to
 * show next. Nothing is changed in place: a touched message is copied, and the others stay the
 * same objects. Edits and deletions run over the list twice, once for the message and once for the
 * quotes of it.
 */
import type { ChatMessage, ChatReaction, MessageQuote } from '../../../model/chat/chat'
import type { ChatStreamEvent } from '../data/chat-store'

/** What others did to messages that are on screen; what is one's own stays as it is here. */
export function changedBy(messages: ChatMessage[], event: ChatStreamEvent, me: string): ChatMessage[] {
  // An id that isn't on screen changes no message.
  const change = (id: number, fields: (message: ChatMessage) => Partial<ChatMessage>) =>
    messages.map(message => (message.id === id ? { ...message, ...fields(message) } : message))
  switch (event.t) {
    case 'chat.update':
      // The event's message replaces the one here, except for four fields that are taken back from
      // the local copy. The quote is updated even if the quoted message itself isn't loaded.
      return withQuote(
        change(event.message.id, ({ clientId, cards, reactions, saved }) => ({
          ...event.message,
          ...{ clientId, cards, reactions, saved },
        })),
        event.message.id,
        { body: event.message.body },
      )
    case 'chat.delete':
      // A quote holds the number of its files where a message holds a list, hence 0 there and an
      // empty list here.
      return withQuote(
        change(event.id, () => ({ deleted: true, body: '', files: [], cards: [], reactions: [] })),
        event.id,
        { deleted: true, body: '', files: 0 },
      )
    case 'chat.react':
      // One's own reaction is skipped, and the very same list is returned.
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

/** Answers quote a message as it is now: what was changed or deleted isn't read in them either. */
const withQuote = (messages: ChatMessage[], quoted: number, fields: Partial<MessageQuote>) =>
  messages.map(message =>
    message.quote?.id === quoted ? { ...message, quote: { ...message.quote, ...fields } } : message,
  )

/**
 * Counts come from the event, `mine` from before. If 👍 was mine and the event brings 👍 and 🎉, only
 * 👍 stays mine; an emoji missing from the event is gone.
 */
const withOwn = (reactions: ChatReaction[], before: ChatReaction[]) =>
  reactions.map(reaction => ({
    ...reaction,
    mine: before.some(({ emoji, mine }) => mine && emoji === reaction.emoji),
  }))
