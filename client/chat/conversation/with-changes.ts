import type { ChatMessage } from '../../../model/chat/chat'
import { type ChatStreamEvent, onChatEvent } from '../data/chat-store'
import { changedBy } from './changed-by'

/** What is read, and a way to bring its messages up to what others did to them while it was on its way. */
export async function withChanges<Answer>(reading: Promise<Answer>, me: string) {
  const heard: ChatStreamEvent[] = []
  const stop = onChatEvent(event => heard.push(event))
  try {
    const answer = await reading
    return {
      answer,
      upToDate: (messages: ChatMessage[]) =>
        heard.reduce((list, event) => changedBy(list, event, me), messages),
    }
  } finally {
    stop()
  }
}
