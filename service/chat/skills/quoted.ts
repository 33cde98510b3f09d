import type { ChatMessage } from '../../../model/chat/chat'

const SHORT = 160

/** A message as an answer quotes it: its beginning, or what it brought. */
export function quoted({ body, files, cards }: ChatMessage, most = SHORT) {
  const text = cut(body, most)
  if (!text) return files[0]?.name ?? (cards.length ? 'a shared record' : 'a file')
  return `“${text}”`
}

export function cut(body: string, most = SHORT) {
  const text = body.replaceAll(/\s+/g, ' ').replaceAll(/[*`[\]]/g, '')
  return text.length > most ? `${text.slice(0, most - 2).trimEnd()}…` : text
}
