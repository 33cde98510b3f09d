/*
 * Sums up a message in one short title and a kind, with its id as text, for the assistant.
 */
import type { VexoTask } from '../../../model/assistant/conversation'
import type { ChatMessage } from '../../../model/chat/chat'
import { givenName } from '../../../model/names'

/** A message as it is handed to the assistant, for a question about it. */
export function messageAsAttachment({ id, author, body, cards, files, kind }: ChatMessage): VexoTask {
  // The first record outranks the text, and the text outranks the first file's name.
  const [card] = cards
  const summary = card
    ? [card.key, card.title].filter(Boolean).join(' ')
    : body.replaceAll(/\s+/g, ' ').trim() || files[0]?.name || (kind === 'call' ? 'a call' : '')
  // A summary of 64 characters stays whole; one of 65 is cut to 62 and an ellipsis.
  const short = summary.length > 64 ? `${summary.slice(0, 62)}…` : summary
  return {
    source: 'chat',
    id: String(id),
    what: card
      ? 'chat message with a shared record'
      : files.length
        ? 'chat message with files'
        : 'chat message',
    title: `${givenName(author)}'s message${short && `: ${short}`}`,
  }
}
