import type { ChatMessage } from '../../../model/chat/chat'

/** A message as an answer quotes it: its beginning, or what it brought. */
export function quoted({ body, files, cards }: ChatMessage) {
  const text = cut(body)
  if (!text) return files[0]?.name ?? (cards.length ? 'a shared record' : 'a file')
  return `“${text}”`
}

export function cut(body: string) {
  const text = body.replaceAll(/\s+/g, ' ').replaceAll(/[*`[\]]/g, '')
  return text.length > 160 ? `${text.slice(0, 158).trimEnd()}…` : text
}
