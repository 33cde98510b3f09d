import type {
  ChatMessage,
  ChatSendPayload,
  MessageCard,
  MessageFile,
  MessageQuote,
} from '../../../model/chat/chat'
import { getToken } from '../../core/identity'
import { isUnanswered, rpc } from '../../core/rpc'
import { pending } from '../../ui/pending-changes'
import { chatOutbox } from '../data/outbox'

/** A finished message, before it is sent. */
export interface MessageDraft {
  body: string
  files: MessageFile[]
  cards: Pick<MessageCard, 'type' | 'id' | 'title'>[]
  mentions: string[]
  quote: MessageQuote | undefined
  clientId: string
  /** drafted with the assistant */
  vexo?: boolean | undefined
}

/** A message as its author sees it while it's on its way. */
export function optimisticMessage(
  { body, files, cards, mentions, quote, clientId, vexo }: MessageDraft,
  author: { id: string; name: string },
  channelId: string,
  parentId: number | null = null,
  alsoChannel = false,
): ChatMessage {
  return {
    ...{ id: -Date.now(), clientId, channelId, authorId: author.id, author: author.name, kind: 'text' },
    ...{ body, mentions, mentionAll: false, files, quote: quote ?? null, parentId, alsoChannel },
    cards: cards.map(card => ({ ...card, pending: true })),
    ...{ reactions: [], replies: 0, lastReplyAt: null },
    ...{ edited: false, deleted: false, pinned: false, saved: false, vexo },
    ...{ at: new Date().toISOString(), local: 'sending' },
  }
}

/** Sent again with the same `clientId`, it is the same message. */
export async function sendMessage(
  { body, files, cards, mentions, quote, clientId, vexo }: MessageDraft,
  channelId: string,
  parentId: number | null = null,
  alsoChannel = false,
) {
  const message: ChatSendPayload = {
    ...{ channelId, body, clientId, mentions, quoteId: quote?.id ?? null, parentId, alsoChannel, vexo },
    files: files.map(({ id }) => id),
    secs: Object.fromEntries(files.flatMap(({ id, secs }) => (secs ? [[id, secs]] : []))),
    dims: Object.fromEntries(files.flatMap(({ id, w, h }) => (w && h ? [[id, [w, h]]] : []))),
    cards: cards.map(({ type, id }) => ({ type, id })),
  }
  const sender = getToken()
  let isItsTurn = false
  const answer = inTurn(channelId, () => {
    isItsTurn = true
    if (sender !== getToken()) throw new Error('Its author is no longer here.')
    return rpc('chat.send', message)
  })
  // a page that closes may take the first try with it
  const again = async () => {
    // it would overtake those before it: the next page sends it after them
    if (!isItsTurn) return void (await answer.catch(() => {}))
    if (sender !== getToken()) return
    await rpc('chat.send', message).then(
      () => chatOutbox.done(clientId),
      () => {},
    )
  }
  pending.add(again)
  try {
    return await answer
  } finally {
    pending.delete(again)
  }
}

const turns = new Map<string, Promise<unknown>>()

/** None overtakes the one before it: what waits behind one that nobody answered is left with it, to be sent again after it. */
function inTurn<Answer>(channel: string, send: () => Promise<Answer>) {
  const answer = (turns.get(channel) ?? Promise.resolve()).then(send)
  const turn = answer.catch(error => {
    if (isUnanswered(error)) throw error
  })
  turns.set(channel, turn)
  const end = () => {
    if (turns.get(channel) === turn) turns.delete(channel)
  }
  turn.then(end, end)
  return answer
}

/** What didn't arrive, to be sent again. */
export const resendDraft = ({
  body,
  files,
  cards,
  mentions,
  quote,
  clientId,
  vexo,
}: ChatMessage): MessageDraft => ({
  ...{ body, files, mentions, quote: quote ?? undefined, clientId, vexo },
  cards: cards.map(({ type, id, title }) => ({ type, id, title })),
})

export const quoteOf = ({ id, author, body, deleted, files }: ChatMessage): MessageQuote => ({
  ...{ id, author, body, deleted },
  files: files.length,
})
