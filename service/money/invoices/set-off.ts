import { type Poisha, poisha } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { namesOf, partyNames, standingFor } from '../contacts/parties'
import type { Journal } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { InvoiceReceipts, Invoices, type StoredInvoice } from './invoice-records'
import { overpaidInvoicesOf } from './open-invoices'
import { settle } from './settle'
import { takePaidAhead } from './take-paid-ahead'

/**
 * A customer who is due something, for goods that came back or for what they paid twice, takes it off their next payment.
 * Once that covers what is left of an invoice they paid in part, nothing is open on either. `after` is the payment or the
 * credit note that brought it about; one that waits for approval does so once it is approved.
 */
export function setOff(call: ChangeCall, after: After) {
  if (!after.posted) return
  const find = () => overpaidInvoicesOf(call, after.party)
  if (!find().length) return
  // what went back to them already isn't due any more
  takePaidAhead(call, after.party, after.date)
  const party = { in: namesOf(call, standingFor(call)(after.party)) }
  for (const invoice of call.records(Invoices).find({ party, isOpen: true }, { by: 'issuedOn' })) {
    const receipts = call.records(InvoiceReceipts).find({ invoice: invoice.id })
    if (receipts.every(({ undone }) => undone)) continue
    // what somebody undid on purpose stays so
    const apart = receipts.flatMap(({ undone, setOffWith = '' }) => (undone ? setOffWith : []))
    const due = find().filter(({ id }) => !apart.includes(id))
    let left: number = invoice.owed
    if (due.reduce((sum, { owed }) => sum - owed, 0) < left) continue
    for (const credited of due) {
      const amount = poisha(Math.min(left, -credited.owed))
      if (amount) bookSetOff(call, { credited, invoice, amount }, after)
      left -= amount
    }
  }
}

type After = Pick<Journal, 'party' | 'posted' | 'date' | 'lateFor'>

interface SetOff {
  credited: Rec<StoredInvoice>
  invoice: Rec<StoredInvoice>
  amount: Poisha
}

function bookSetOff(call: ChangeCall, { credited, invoice, amount }: SetOff, after: After) {
  const { party } = invoice
  const { id: journal } = post(
    call,
    {
      ...{ date: after.date, shape: 'invoice', dir: 'move', party, amount },
      what: `Set off: invoices ${credited.number} and ${invoice.number} · ${partyNames(call)(party)}`,
    },
    [
      { account: '1210', party, net: amount },
      { account: '1210', party, net: poisha(-amount) },
    ],
  )
  const sides = [
    { from: invoice, other: credited, gross: amount },
    { from: credited, other: invoice, gross: poisha(-amount) },
  ]
  for (const { from, other, gross } of sides) {
    call.records(InvoiceReceipts).add({
      ...{
        invoice: from.id,
        setOffWith: other.id,
        place: '',
        receivedOn: after.lateFor ?? after.date,
        gross,
      },
      ...{ vds: poisha(0), tds: poisha(0), section: '', taxFinal: false, journal, undone: false },
    })
    settle(call, from.id)
  }
}
