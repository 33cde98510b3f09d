/*
 * Turns message records into what pages show. messageForAll builds the form that is the same for
 * everybody, and seenMessages lays over it what depends on the caller: their reactions, their
 * saved mark and whether they may see the quote. Whether the caller may read the messages
 * themselves isn't tested here and has to be settled before.
 */
import type { ChatMessage, ChatReaction, MessageQuote } from '../../../model/chat/chat'
import type { ReadCall } from '../../kernel/call'
import { storedFiles } from '../../kernel/files/sent-files'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Channels } from '../conversations/channel-records'
import { type Message, Messages, SavedMessages } from './message-records'
import { readsMessage } from './who-reads'

/** Of those who gave the same reaction. */
const MOST_NAMED = 20

/** Messages as the caller sees them. */
export function seenMessages(call: ReadCall, messages: Rec<Message>[]): ChatMessage[] {
  const { id: person } = call.me
  // One query finds the saved marks for the whole list, instead of one for each message.
  const saved = new Set(
    call
      .records(SavedMessages)
      .find({ person, message: { in: messages.map(({ no }) => no) } })
      .map(({ message }) => message),
  )
  return messages.map(message => ({
    ...messageForAll(call, message),
    reactions: reactionsOf(call, message, person),
    ...(!readsQuote(call, message) && { quote: null }),
    saved: saved.has(message.no),
  }))
}

function readsQuote(call: ReadCall, { channel, quote }: Message) {
  const quoted = quote ? call.records(Messages).get(String(quote)) : undefined
  const conversation = quoted && call.records(Channels).get(channel)
  // Access is tested only if the conversation has a privateUpTo. Without a quoted message there is
  // nothing to hide, and quoteOf has given null already.
  return !quoted || !conversation?.privateUpTo || readsMessage(call, conversation, quoted)
}

export const seenMessage = (call: ReadCall, message: Rec<Message>) =>
  seenMessages(call, [message])[0] as ChatMessage

/** The same for everybody, as it goes to open pages: their own marks they know, and shared records they ask for. */
export function messageForAll(call: ReadCall, message: Message): ChatMessage {
  const { no, channel, isMain, parent, author, sentAs, kind, deleted, mentions, mentionAll } = message
  const { edited, pinnedAt, replies, lastReplyAt, at, files, cards } = message
  // Left empty for a deleted message, which makes its file list come out empty below as well.
  const stored = new Map(
    deleted
      ? []
      : storedFiles(
          call,
          files.map(({ id }) => id),
        ).map(file => [file.id, file]),
  )
  // The client's own id is the part of sentAs behind the colon: u1:abc gives abc. Messages posted
  // without a sentAs carry just their number there, which has no such part.
  return {
    ...{ id: no, clientId: sentAs.split(':')[1] ?? '', channelId: channel, authorId: author },
    ...{ author: authorOf(call, author), kind, mentions, mentionAll },
    body: deleted ? '' : (message.body ?? ''),
    files: files.flatMap(file => {
      // A file without a stored record is left out. For the others the fields kept in the message,
      // such as its size, win over the stored ones.
      const own = stored.get(file.id)
      return own ? [{ ...own, ...file }] : []
    }),
    cards: deleted ? [] : cards.map(card => ({ ...card, title: '', pending: true })),
    reactions: reactionsOf(call, message),
    quote: quoteOf(call, message),
    ...{
      parentId: parent || null,
      alsoChannel: parent > 0 && isMain,
      replies,
      lastReplyAt: lastReplyAt || null,
    },
    ...{ edited, deleted, pinned: Boolean(pinnedAt), saved: false, at, vexo: message.vexo },
  }
}

export const authorOf = (call: ReadCall, author: string) => everyone(call).nameOf(author) || 'Former member'

/**
 * The count covers everybody while the names stop at MOST_NAMED: 35 people give n 35 and 20 names.
 * Without a viewer, as messageForAll calls it, nobody is singled out as You.
 */
export function reactionsOf(call: ReadCall, { reactions }: Message, viewer = ''): ChatReaction[] {
  const { nameOf } = everyone(call)
  return Object.entries(reactions).map(([emoji, people]) => ({
    ...{ emoji, n: people.length, mine: people.includes(viewer) },
    names: people.slice(0, MOST_NAMED).map(person => (person === viewer ? 'You' : nameOf(person))),
  }))
}

/**
 * Read from the quoted record each time, so later edits show in the quote. A deleted one keeps its
 * number and author but loses its words and file count.
 */
function quoteOf(call: ReadCall, { quote }: Message): MessageQuote | null {
  const quoted = quote ? call.records(Messages).get(String(quote)) : undefined
  if (!quoted) return null
  const { no, author, body, deleted, files } = quoted
  return {
    ...{ id: no, author: authorOf(call, author), deleted },
    ...(deleted ? { body: '', files: 0 } : { body: body ?? '', files: files.length }),
  }
}
