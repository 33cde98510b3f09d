/*
 * Goes through the journals by when they were posted, stores a seal on each, notes how payments
 * are proven, and then queues the job that keeps the months. While the books are off it does
 * nothing.
 */
import type { ChangeCall } from '../../kernel/call'
import { booksOf } from '../books'
import { proofKinds } from '../entries/proofs'
import { Journals, Lines } from '../ledger/ledger-records'
import { needsProof, notePayment } from '../ledger/payments'
import { sealOf } from '../ledger/seal-entry'
import { keepMonths } from './keep-months'

/** Seals what was posted before entries had seals, and notes what proves it. */
export function prepareMonths(call: ChangeCall) {
  if (booksOf.get(call).state === 'off') return
  for (const journal of call.records(Journals).find({}, { by: 'posted' })) {
    const sides = call.records(Lines).find({ journal: journal.id })
    const sealed = call.records(Journals).change(journal.id, { seal: sealOf(call, journal, sides) })
    // Passes on the journal with its seal; a reversed one isn't noted.
    if (needsProof(journal) && !journal.reversedBy) notePayment(call, sealed, proofKinds(call, journal.id))
  }
  call.later(keepMonths, null, { key: 'daily' })
}
