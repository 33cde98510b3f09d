import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { type Journal, Journals } from '../ledger/ledger-records'
import { AHEAD, InvoiceReceipts, Invoices } from './invoice-records'
import { payOldest } from './pay-oldest'
import { setOff } from './set-off'
import { spendWhatIsFreed } from './spend-free-money'
import { isPaidAhead, payAgain, takePaidAhead } from './take-paid-ahead'
import { takeUnusedPayments } from './take-unused-payments'

/** An entry that waited is in the books now: what follows from it on invoices does too. */
export function countApproved(call: ChangeCall, journal: Rec<Journal>) {
  payOldest(call, journal)
  payCorrected(call, journal)
  const sent = call.records(Invoices).first({ journal: journal.id })
  if (sent?.kind === 'invoice') {
    takePaidAhead(call, sent.party, new Set([sent.id]))
    takeUnusedPayments(call, sent.party)
  } else if (sent || call.records(InvoiceReceipts).first({ journal: journal.id })) setOff(call, journal)
  spendWhatIsFreed(call, { entry: journal.id })
}

/** An invoice of a closed month lets go of money ahead only now, after that was corrected. */
function payCorrected(call: ChangeCall, { reverses }: Rec<Journal>) {
  const source = call.records(Journals).get(reverses)?.source ?? ''
  if (!source.startsWith(AHEAD)) return
  const corrected = call
    .records(Journals)
    .get(call.records(Journals).need(source.slice(AHEAD.length)).correctedBy)
  if (corrected && isPaidAhead(corrected)) payAgain(call, corrected)
}
