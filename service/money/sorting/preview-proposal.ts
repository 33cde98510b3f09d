/*
 * Carries a proposal out in a rehearsal and answers with the journal entries that this wrote, or
 * with the words of the refusal.
 */
import type { SortPreview } from '../../../model/money/sorting'
import type { ReadCall } from '../../kernel/call'
import { Refusal } from '../../kernel/refusal'
import { rehearse } from '../../kernel/rehearse'
import { entryDetail } from '../entries/entry-detail'
import { Journals } from '../ledger/ledger-records'
import { carryOut } from './decide-proposals'
import { proposalOf } from './proposal'

/** Goes the whole way of an approval, and tells what it wrote before that is taken back. */
export function previewProposal(call: ReadCall, id: string): SortPreview {
  // This stands outside the try: an unreadable id refuses the call itself and doesn't come back as
  // a preview with an error.
  const proposal = proposalOf(id)
  try {
    return rehearse(call, change => {
      carryOut(change, proposal)
      const { written } = change.records(Journals).since(change.seq() - 1)
      return {
        error: '',
        entries: written.map(({ id, no, date, what }) => {
          // Read through `change` and before the callback ends, because the entry exists only
          // within the rehearsal.
          const { lines, waits } = entryDetail(change, id)
          return { no, date, what, lines, waits: waits === 'approval' }
        }),
      }
    })
  } catch (failure) {
    if (failure instanceof Refusal) return { error: failure.message, entries: [] }
    throw failure
  }
}
