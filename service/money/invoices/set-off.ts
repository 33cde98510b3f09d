import { laterOf } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { openDayFor } from '../close/month-records'
import { namesOf, partyNames, standingFor } from '../contacts/parties'
import type { Journal } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { freeAhead } from './free-ahead'
import { type InvoiceReceipt, InvoiceReceipts, Invoices, type StoredInvoice } from './invoice-records'
import { openInvoicesOf, overpaidInvoicesOf } from './open-invoices'
import { followBounced } from './reopen-bounced'
import { settle, takeBackSetOff } from './settle'
import { takePaidAhead } from './take-paid-ahead'

/**
 * A customer who is due something, for goods that came back or for what they paid twice, takes it off their next payment.
 * Once that covers what is left of an invoice they paid in part, nothing is open on either; nor is it where one payment was
 * typed on one invoice and covers others. `after` is the payment, the invoice or the credit note that brought it about;
 * one that waits for approval does so once it is approved.
 */
export function setOff(call: ChangeCall, after: After) {
  if (!after.posted) return
  const find = () => overpaidInvoicesOf(call, after.party)
  if (!find().length) return
  // what went back to them already isn't due any more
  followBounced(call, after.party)
  takePaidAhead(call, after.party, after.date)
  payOthers(call, after)
  let overpaid = find()
  for (const invoice of openInvoicesOf(call, after.party)) {
    if (-totalOf(overpaid, ({ owed }) => owed) < invoice.owed) continue
    const receipts = call.records(InvoiceReceipts).find({ invoice: invoice.id })
    const isPaidInPart = receipts.some(({ undone }) => !undone)
    const due = overpaid
      .filter(({ id }) => !isKeptApart(receipts, id))
      .map(credited => ({ credited, most: isPaidInPart ? -credited.owed : paidTooMuch(call, credited) }))
    let left: number = invoice.owed
    if (sumOf(due, ({ most }) => most) < left) continue
    for (const { credited, most } of due) {
      const amount = poisha(Math.min(left, most))
      if (amount) bookSetOff(call, { credited, invoice, amount }, after)
      left -= amount
    }
    overpaid = find()
  }
}

/** What somebody undid on purpose stays so. */
const isKeptApart = (receipts: InvoiceReceipt[], credited: string) =>
  receipts.some(({ undone, setOffWith }) => undone && setOffWith === credited)

/** Whoever rounds up means no other invoice, whose own payment is known by all that is owed of it. */
const ROUNDED = 100_00

/** What a payment has beyond the invoice that it was typed on pays the oldest others as far as it reaches. */
function payOthers(call: ChangeCall, after: After) {
  const receipts = call.records(InvoiceReceipts)
  for (const { invoice: id, gross } of after.id ? receipts.find({ journal: after.id }) : []) {
    const credited = call.records(Invoices).need(id)
    let left = Math.min(gross, paidTooMuch(call, credited))
    if (left < ROUNDED) continue
    for (const invoice of openInvoicesOf(call, after.party)) {
      if (!left) break
      if (isKeptApart(receipts.find({ invoice: invoice.id }), id)) continue
      const amount = poisha(Math.min(left, invoice.owed))
      bookSetOff(call, { credited, invoice, amount }, after)
      left -= amount
    }
  }
}

/** Of what is due to them on an invoice, what no goods came back for. */
function paidTooMuch(call: ReadCall, { id, total, paidBefore = poisha(0), owed }: Rec<StoredInvoice>) {
  const paid = totalOf(paymentsOf(call, id), ({ gross }) => gross)
  return Math.min(-owed, Math.max(0, paidBefore + paid - total))
}

/** Where what went back to a customer had paid another invoice meanwhile, that one is open again by as much. */
export function reopenPaidBack(call: ChangeCall, refund: Rec<Journal>) {
  const { party, date, what } = refund
  const goneBeyond = () => freeAhead(call, party).some(({ id, left }) => id === refund.id && left < 0)
  if (!goneBeyond()) return
  const names = namesOf(call, standingFor(call)(party))
  const invoices = call.records(Invoices).pick({ party: { in: names } }, ['party'])
  const given = call
    .records(InvoiceReceipts)
    .find({ invoice: { in: invoices.map(([id]) => id) } })
    .filter(({ setOffWith, gross, undone }) => setOffWith && gross < 0 && !undone)
  for (const { invoice, setOffWith = '', gross, journal } of given.reverse()) {
    takeBackSetOff(call, journal, what)
    takePaidAhead(call, party, date)
    const credited = call.records(Invoices).need(invoice)
    const amount = poisha(Math.min(-gross, -credited.owed))
    if (amount > 0)
      bookSetOff(call, { credited, invoice: call.records(Invoices).need(setOffWith), amount }, refund)
    if (!goneBeyond()) return
  }
}

const paymentsOf = (call: ReadCall, invoice: string) =>
  call
    .records(InvoiceReceipts)
    .find({ invoice })
    .filter(({ undone }) => !undone)

type After = Pick<Journal, 'party' | 'posted' | 'date' | 'lateFor'> & { id?: string }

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
