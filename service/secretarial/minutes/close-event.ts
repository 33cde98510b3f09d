import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { dropFilings } from '../book/filings'
import { Events } from '../book/records'
import { withdrawPapersOf } from '../papers/file-paper'

/** Cancels what was called, withdraws a letter, or leaves an undone decision at that. Its number is never given again. */
export function closeEvent(call: ChangeCall, id: string, reason: string) {
  const { status } = call.records(Events).need(id)
  if (status === 'void') refuse('This was cancelled already.', 'stale')
  if (status === 'held' || status === 'signed')
    refuse('Its decisions are recorded. Undo them first, then cancel it.', 'blocked')
  withdrawPapersOf(call, id, reason)
  dropFilings(call, id)
  call.records(Events).change(id, { status: 'void', voidReason: reason }, reason)
}
