import { laterOf } from '../../../model/dates'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { openDayFor } from '../close/month-records'
import { partyNames } from '../contacts/parties'
import type { Journal } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { InvoiceReceipts, type StoredInvoice } from './invoice-records'
import { openInvoicesOf, overpaidInvoicesOf } from './open-invoices'
import { settle } from './settle'
import { takePaidAhead } from './take-paid-ahead'

/**
 * What a customer paid beyond one invoice pays their oldest open ones, as far as it reaches. What they are due for goods
 * that came back they take off their next payment: once both cover an invoice, nothing is open on either. `after` is the
 * payment, the invoice or the credit note that brought it about; one that waits for approval does so once it is approved.
 */
export function setOff(call: ChangeCall, after: After) {
  if (!after.posted) return
  const find = () => overpaidInvoicesOf(call, after.party)
  if (!find().length) return
  // what went back to them already isn't due any more
  takePaidAhead(call, after.party, after.date)
  for (const invoice of openInvoicesOf(call, after.party)) {
    const receipts = call.records(InvoiceReceipts).find({ invoice: invoice.id })
    // what somebody undid on purpose stays so
    const apart = receipts.flatMap(({ undone, setOffWith = '' }) => (undone ? setOffWith : []))
    const due = find()
      .filter(({ id }) => !apart.includes(id))
      .map(credited => ({ credited, paid: paidTooMuch(call, credited) }))
    const isPaidInPart = receipts.some(({ undone }) => !undone) || due.some(({ paid }) => paid)
    const isCovered = isPaidInPart && -totalOf(due, ({ credited }) => credited.owed) >= invoice.owed
    let left: number = invoice.owed
    for (const { credited, paid } of due) {
      const amount = poisha(Math.min(left, isCovered ? -credited.owed : paid))
      if (amount) bookSetOff(call, { credited, invoice, amount }, after)
      left -= amount
    }
  }
}

/** Of what is due to them on an invoice, what no goods came back for. */
function paidTooMuch(call: ReadCall, { id, total, paidBefore = poisha(0), owed }: Rec<StoredInvoice>) {
  const paid = totalOf(paymentsOf(call, id), ({ gross }) => gross)
  return Math.min(-owed, Math.max(0, paidBefore + paid - total))
}

const paymentsOf = (call: ReadCall, invoice: string) =>
  call
    .records(InvoiceReceipts)
    .find({ invoice })
    .filter(({ undone }) => !undone)

type After = Pick<Journal, 'party' | 'posted' | 'date' | 'lateFor'>

interface SetOff {
  credited: Rec<StoredInvoice>
  invoice: Rec<StoredInvoice>
  amount: Poisha
}

function bookSetOff(call: ChangeCall, { credited, invoice, amount }: SetOff, after: After) {
  const { party } = invoice
  // an invoice can be typed after the payment that covers it
  const date = paymentsOf(call, credited.id).reduce(
    (day, { receivedOn }) => laterOf(day, receivedOn),
    after.date,
  )
  const { id: journal } = post(
    call,
    {
      // nobody has to approve what follows from what is in the books
      ...{ date: openDayFor(call, date), shape: 'invoice', dir: 'move', party, amount },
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
        receivedOn: after.lateFor ?? date,
        gross,
      },
      ...{ vds: poisha(0), tds: poisha(0), section: '', taxFinal: false, journal, undone: false },
    })
    settle(call, from.id)
  }
}
