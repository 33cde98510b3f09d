import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { Journal } from '../ledger/ledger-records'
import { InvoiceReceipts, Invoices } from './invoice-records'
import { payOldest } from './pay-oldest'
import { bookMissed } from './release-revenue'
import { setOff } from './set-off'
import { spendWhatIsFreed } from './spend-free-money'
import { takePaidAhead } from './take-paid-ahead'
import { takeUnusedPayments } from './take-unused-payments'

/** An entry that waited is in the books now: what follows from it on invoices does too. */
export function countApproved(call: ChangeCall, journal: Rec<Journal>) {
  payOldest(call, journal)
  const sent = call.records(Invoices).first({ journal: journal.id })
  if (sent?.kind === 'invoice') {
    bookMissed(call, sent.id)
    takePaidAhead(call, sent.party)
    takeUnusedPayments(call, sent.party)
    setOff(call, journal)
  } else if (sent || call.records(InvoiceReceipts).first({ journal: journal.id })) setOff(call, journal)
  // what was undone has told of itself
  if (!journal.reverses) spendWhatIsFreed(call, { entry: journal.id })
}
