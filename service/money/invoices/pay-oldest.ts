import { type Poisha, poisha } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { isPaidAhead } from './free-ahead'
import { InvoiceReceipts } from './invoice-records'
import { debtsBy, noteMovedDues } from './moved-dues'
import { dueTo, overpaidInvoicesOf } from './open-invoices'
import { followBounced, reopenBounced } from './reopen-bounced'
import { reopenPaidBack, setOff } from './set-off'
import { settle } from './settle'
import { spreadPayment } from './spread-payment'
import { payWithAhead, takePaidAhead } from './take-paid-ahead'
import { takeUnusedPayments } from './take-unused-payments'

/**
 * A customer's payment that was recorded on no invoice counts on the oldest ones, as far as it reaches. It does while it
 * waits for approval too, as one recorded on an invoice; a correction only once what it corrects is undone. So does what a
 * journal takes off their debt, such as one that nobody will pay, or off what they are due, and what they are paid back.
 */
export function payOldest(call: ChangeCall, journal: Rec<Journal>) {
  const { id, intent, dir, shape, party, card, amount, posted, date, corrects } = journal
  if (call.records(InvoiceReceipts).first({ journal: id })) return
  if (shape === 'manual' && posted) return followJournal(call, journal)
  if (isPaidAhead(journal) && posted) {
    followBounced(call, party)
    return payWithAhead(call, journal)
  }
  if (dir === 'out' && card?.account_id === '2210' && party && posted) {
    takePaidAhead(call, party, date)
    takeUnusedPayments(call, party)
    reopenPaidBack(call, journal)
    return reopenBounced(call, journal)
  }
  if (intent !== 'customer_paid' || !party) return
  if (corrects && !posted && !call.records(Journals).need(corrects).reversedBy) return
  const [vds, tds] = [card?.vds_p ?? 0, card?.tds_p ?? 0]
  spreadPayment(call, journal, { party, gross: amount + vds + tds, vds, tds })
  if (posted) takeUnusedPayments(call, party)
  setOff(call, journal)
  if (posted) reopenBounced(call, journal)
}

function followJournal(call: ChangeCall, journal: Rec<Journal>) {
  noteMovedDues(call, journal.id, party => dueTo(call, party))
  for (const { party, more } of debtsBy(call, journal.id))
    if (more < 0) takeUnusedPayments(call, party)
    else takeOffOverpaid(call, journal, party, more)
  const ahead = call.records(Lines).find({ journal: journal.id, account: '2210' })
  for (const { party } of ahead) if (party) followBounced(call, party)
}

/** What a customer was due for paying too much, and isn't any more, the oldest first. */
function takeOffOverpaid(
  call: ChangeCall,
  { id: journal, place, date, lateFor }: Rec<Journal>,
  party: string,
  most: Poisha,
) {
  let left: number = most
  for (const { id: invoice, owed } of overpaidInvoicesOf(call, party)) {
    const amount = Math.min(left, -owed)
    if (!amount) break
    call.records(InvoiceReceipts).add({
      ...{ invoice, journal, place, receivedOn: lateFor ?? date, gross: poisha(-amount), undone: false },
      ...{ vds: poisha(0), tds: poisha(0), section: '', taxFinal: false },
    })
    settle(call, invoice)
    left -= amount
  }
}
