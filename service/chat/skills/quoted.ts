import type { ChatMessage } from '../../../model/chat/chat'
import { quote } from '../../kernel/quote'

export const SHORT = 160

/** A message as an answer quotes it: its beginning, or what it brought. */
export const quoted = ({ body, files, cards }: ChatMessage, most = SHORT) =>
  body.trim() ? quote(body, most) : (files[0]?.name ?? (cards.length ? 'a shared record' : 'a file'))
