import type { ChatMessage } from '../../../model/chat/chat'
import { plural } from '../../../model/words'
import { onIdentityChange } from '../../core/identity'
import { personalStorage } from '../../core/personal-storage'
import { losses } from '../../ui/pending-changes'

/** A message that the service may not have. */
interface OutboxEntry {
  /** a conversation, or `thread:` and the message that began it */
  place: string
  message: ChatMessage
  /** the service answered, and doesn't take it: only its author can decide what becomes of it */
  isRefused: boolean
}

/** Each has an entry of its own: other tabs write theirs at the same time. */
const KEPT = 'vkx-chat-unsent:'

/** What this page is sending just now. */
const onTheirWay = new Set<string>()
/** Where the browser keeps nothing, this page does. */
const unkept = new Map<string, OutboxEntry>()

onIdentityChange(() => {
  onTheirWay.clear()
  unkept.clear()
})

export const chatOutbox = {
  /** What belongs behind the messages that were loaded, without those that arrived after all. */
  take(place: string, stored: ChatMessage[]): ChatMessage[] {
    const arrived = new Set(stored.map(({ clientId }) => clientId))
    const own = all().flatMap(one => (one.place === place ? one.message : []))
    for (const { clientId } of own) if (arrived.has(clientId)) remove(clientId)
    return own
      .filter(({ clientId }) => !arrived.has(clientId))
      .map(message => ({ ...message, local: onTheirWay.has(message.clientId) ? 'sending' : 'failed' }))
  },

  /** What can be sent again: a closed page or a broken line left it behind. */
  left: () => all().filter(({ message, isRefused }) => !isRefused && !onTheirWay.has(message.clientId)),

  sending(place: string, message: ChatMessage) {
    onTheirWay.add(message.clientId)
    keep({ place, message, isRefused: false })
  },

  failed(clientId: string, isRefused: boolean) {
    onTheirWay.delete(clientId)
    const unsent = find(clientId)
    if (unsent) keep({ ...unsent, isRefused })
  },

  /** It arrived, or was thrown away. */
  done(clientId: string) {
    onTheirWay.delete(clientId)
    remove(clientId)
  },
}

losses.add(() => {
  const { length } = all()
  return length ? plural(length, 'unsent message') : undefined
})

/** In the order in which they were written. */
const all = () =>
  [
    ...personalStorage.keys(KEPT).flatMap(key => personalStorage.get<OutboxEntry>(key) ?? []),
    ...unkept.values(),
  ].sort((one, other) => other.message.id - one.message.id)

const find = (clientId: string) => personalStorage.get<OutboxEntry>(KEPT + clientId) ?? unkept.get(clientId)

function keep(unsent: OutboxEntry) {
  const { clientId } = unsent.message
  personalStorage.set(KEPT + clientId, unsent)
  if (personalStorage.get(KEPT + clientId)) unkept.delete(clientId)
  else unkept.set(clientId, unsent)
}

function remove(clientId: string) {
  personalStorage.set(KEPT + clientId, undefined)
  unkept.delete(clientId)
}
