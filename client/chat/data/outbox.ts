import type { ChatMessage } from '../../../model/chat/chat'
import { onIdentityChange } from '../../core/identity'
import { personalTabStorage } from '../../core/personal-storage'

/** Messages that the service may not have, by place: a conversation, or `thread:` and the message that began it. */
type Outbox = Record<string, ChatMessage[]>

const KEPT = 'vkx-chat-outbox'

let outbox: Outbox | undefined
/** What this page is still sending; after a reload nothing is. */
const onTheirWay = new Set<string>()

onIdentityChange(() => {
  outbox = undefined
})

export const chatOutbox = {
  /** What belongs behind the messages that were loaded, without those that arrived after all. */
  take(place: string, stored: ChatMessage[]): ChatMessage[] {
    const arrived = new Set(stored.map(({ clientId }) => clientId))
    const waiting = waitingIn(place)
    const left = waiting.filter(({ clientId }) => !arrived.has(clientId))
    if (left.length < waiting.length) keep(place, left)
    return left.map(message => (onTheirWay.has(message.clientId) ? message : { ...message, local: 'failed' }))
  },

  sending(place: string, message: ChatMessage) {
    onTheirWay.add(message.clientId)
    keep(place, [...without(place, message.clientId), { ...message, local: 'sending' }])
  },

  failed(place: string, clientId: string) {
    onTheirWay.delete(clientId)
    const waiting = waitingIn(place)
    if (waiting.some(message => message.clientId === clientId))
      keep(
        place,
        waiting.map(message => (message.clientId === clientId ? { ...message, local: 'failed' } : message)),
      )
  },

  /** It arrived, or was thrown away. */
  done(place: string, clientId: string) {
    onTheirWay.delete(clientId)
    const left = without(place, clientId)
    if (left.length < waitingIn(place).length) keep(place, left)
  },
}

function all() {
  outbox ??= personalTabStorage.get<Outbox>(KEPT) ?? {}
  return outbox
}

const waitingIn = (place: string) => all()[place] ?? []

const without = (place: string, clientId: string) =>
  waitingIn(place).filter(message => message.clientId !== clientId)

function keep(place: string, messages: ChatMessage[]) {
  const { [place]: _, ...others } = all()
  outbox = messages.length ? { ...others, [place]: messages } : others
  personalTabStorage.set(KEPT, Object.keys(outbox).length ? outbox : undefined)
}
