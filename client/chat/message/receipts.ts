import type { ChatMessage, MessagePage, ReceiptMark } from '../../../model/chat/chat'
import type { TickState } from './message-actions'

/** How far each of the others is in a conversation. */
export interface ReceiptMarks {
  /** whether it shows who has read something */
  on: boolean
  marks: ReadonlyMap<string, Pick<ReceiptMark, 'd' | 'r'>>
}

const NOTHING_YET = { d: 0, r: 0 }

export const receiptMarks = (receipts: MessagePage['receipts']): ReceiptMarks | undefined =>
  receipts && { on: receipts.on, marks: new Map(receipts.marks.map(({ id, d, r }) => [id, { d, r }])) }

/** The very same marks where nothing is new in them, so that no message is drawn again. */
export function applyReceipt<Marks extends ReceiptMarks | undefined>(
  marks: Marks,
  { person, d = 0, r = 0 }: { person: string; d?: number; r?: number },
): Marks {
  if (!marks) return marks
  const was = marks.marks.get(person) ?? NOTHING_YET
  const now = { d: Math.max(was.d, d), r: marks.on ? Math.max(was.r, r) : 0 }
  if (now.d === was.d && now.r === was.r) return marks
  return { ...marks, marks: new Map(marks.marks).set(person, now) }
}

/** How far one of the reader's own messages got; other messages have no ticks. */
export function tickState(
  { id, authorId, kind, deleted, local }: ChatMessage,
  me: string,
  receipts: ReceiptMarks | undefined,
  others: string[],
): TickState | undefined {
  if (authorId !== me || kind === 'system' || deleted) return undefined
  if (local === 'failed') return 'failed'
  if (local === 'sending' || id <= 0) return 'sending'
  if (!receipts || !others.length) return 'sent'
  const marks = others.map(person => receipts.marks.get(person) ?? NOTHING_YET)
  if (receipts.on && marks.every(({ r }) => r >= id)) return 'read'
  return marks.every(({ d, r }) => Math.max(d, r) >= id) ? 'delivered' : 'sent'
}
