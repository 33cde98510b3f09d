import type { ChatMessage } from '../../../model/chat/chat'
import { chatOutbox } from './outbox'

interface Posting {
  /** the conversation or thread, as the outbox knows it */
  place: string
  /** the message as its author sees it meanwhile */
  local: ChatMessage
  send(): Promise<ChatMessage>
  setMessages(change: (messages: ChatMessage[]) => ChatMessage[]): void
  onStored(message: ChatMessage): void
}

/** Shows a message at once, and keeps it until the service has it. */
export async function postDraft({ place, local, send, setMessages, onStored }: Posting) {
  const { clientId } = local
  chatOutbox.sending(place, local)
  setMessages(list => [...list.filter(one => one.clientId !== clientId), local])
  try {
    const stored = await send()
    chatOutbox.done(place, clientId)
    onStored(stored)
  } catch {
    chatOutbox.failed(place, clientId)
    setMessages(list =>
      list.map(one => (one.clientId === clientId && one.id < 0 ? { ...one, local: 'failed' } : one)),
    )
  }
}
