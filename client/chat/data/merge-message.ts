import type { ChatMessage, MessageCard } from '../../../model/chat/chat'
import { momentDay } from '../../core/device-dates'
import { rpc } from '../../core/rpc'

const SAME_GROUP = 300_000

/**
 * Puts a stored message into a list, instead of the local copy that it answers. It may come twice, as the answer of
 * whoever sent it and as news, and after later ones.
 */
export function mergeMessage(
  list: ChatMessage[],
  message: ChatMessage,
  clientId = message.clientId,
): ChatMessage[] {
  const local = clientId ? list.find(one => one.clientId === clientId) : undefined
  if (list.some(({ id }) => id === message.id))
    return local && local.id !== message.id ? list.filter(one => one !== local) : list
  if (!local) return inOrder([...list, message])
  const knowsCards = local.cards.length > 0 && message.cards.some(({ pending }) => pending)
  const merged = { ...message, clientId, cards: knowsCards ? local.cards : message.cards }
  return inOrder(list.map(one => (one === local ? merged : one)))
}

/** Takes over what was read again: it may have been changed, answered or deleted since. */
export const mergeRead = (list: ChatMessage[], read: ChatMessage[]) =>
  read.reduce((all, message) => {
    const known = all.find(({ id }) => id === message.id)
    return known
      ? all.map(one => (one === known ? renewed(known, message) : one))
      : mergeMessage(all, message)
  }, list)

/** What is deleted stays so, also while the service is yet to hear of it. */
const renewed = (known: ChatMessage, message: ChatMessage): ChatMessage =>
  known.deleted
    ? { ...known, replies: message.replies, lastReplyAt: message.lastReplyAt }
    : { ...message, clientId: known.clientId, cards: message.deleted ? [] : known.cards }

/** As everybody else reads them; what is still on its way comes last. */
const inOrder = (list: ChatMessage[]) => list.toSorted((one, other) => placeOf(one) - placeOf(other))

const placeOf = ({ id }: ChatMessage) => (id < 0 ? Number.MAX_SAFE_INTEGER : id)

/** Asks for what this reader may see of shared records; those that don't come stay as they are. */
export async function loadCards(
  messages: ChatMessage[],
  patch: (change: (list: ChatMessage[]) => ChatMessage[]) => void,
  isOutdated = ({ pending }: MessageCard) => Boolean(pending),
) {
  for (const { id, cards } of messages) {
    if (id < 0 || !cards.some(isOutdated)) continue
    try {
      const seen = await rpc(
        'chat.cards',
        cards.map(card => ({ type: card.type, id: card.id })),
      )
      patch(list =>
        list.map(one =>
          one.id === id ? { ...one, cards: one.cards.map((card, at) => seen[at] ?? card) } : one,
        ),
      )
    } catch {
      // they are asked for again with the next page
    }
  }
}

/** Whether a message stands under the one before, of the same day, without naming its author again. */
export const continuesGroup = (before: ChatMessage | undefined, message: ChatMessage) =>
  before !== undefined &&
  before.authorId === message.authorId &&
  before.kind === 'text' &&
  message.kind === 'text' &&
  !message.quote &&
  Date.parse(message.at) - Date.parse(before.at) < SAME_GROUP &&
  momentDay(message.at) === momentDay(before.at)
