import { todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { openDayFor } from '../close/month-records'
import { partyNames } from '../contacts/parties'
import { type Journal, Journals } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { type FreeMoney, freeAhead, paysFrom } from './free-ahead'
import { AHEAD, InvoiceReceipts, type StoredInvoice } from './invoice-records'
import { balanceWith, dueTo, openInvoicesOf, overpaidInvoicesOf } from './open-invoices'
import { settle } from './settle'
import { wasTakenOff } from './taken-off'

/**
 * What a customer paid ahead pays their open invoices, the oldest first: those of its day or later, and older ones that
 * opened only after it was recorded. Money that went back to them, and wasn't there ahead, is what they had paid too much
 * on others: that is booked on `day`, or when it went. Either stays off an invoice that somebody took it off.
 */
export function takePaidAhead(call: ChangeCall, party: string, day = todayBd(call.now)) {
  const overpaid = overpaidInvoicesOf(call, party)
  // a credit note that waits for approval makes nothing due yet
  const isDue = overpaid.length && dueTo(call, party) > 0
  const invoices = [...(isDue ? overpaid : []), ...openInvoicesOf(call, party)]
  // most have nothing ahead, which is known before thousands of earlier payments are read
  const mayHave = isDue || (invoices.length && balanceWith(call, party, '2210') < 0)
  const ahead = mayHave ? freeAhead(call, party) : []
  for (const invoice of invoices) {
    const free = ahead.filter(({ left }) => left * invoice.owed > 0)
    if (!free.length) continue
    const mayPay = whatMayPay(call, invoice)
    let owed: number = invoice.owed
    for (const money of free) {
      if (!owed) break
      if (!mayPay(money)) continue
      const gross = poisha(Math.sign(owed) * Math.min(Math.abs(owed), Math.abs(money.left)))
      bookUse(call, { invoice, payment: call.records(Journals).need(money.id), gross, day })
      money.left -= gross
      owed -= gross
    }
    if (owed !== invoice.owed) settle(call, invoice.id)
  }
}

/** Most have no invoice to pay yet, which is known before thousands of earlier ones are read. */
export function payWithAhead(call: ChangeCall, payment: Rec<Journal>) {
  const { party, corrects } = payment
  const from = paysFrom(payment)
  if (corrects || openInvoicesOf(call, party).some(({ issuedOn }) => issuedOn >= from))
    takePaidAhead(call, party)
}

/** An invoice opens as it gets into the books, and again when what paid it is undone. */
export function whatMayPay(call: ReadCall, { id, journal, issuedOn }: Rec<StoredInvoice>) {
  const journals = call.records(Journals)
  const undone = call
    .records(InvoiceReceipts)
    .find({ invoice: id })
    .flatMap(({ undone, bounced, journal }) => (undone && !bounced ? journal : []))
  const entries = groupBy(journals.findMany({ id: { in: undone } }), entry => wasTakenOff(call, entry))
  const takenOff = new Set(
    entries.get(true)?.flatMap(({ source }) => versionsOf(call, source.slice(AHEAD.length))),
  )
  const openedBy = [journal, ...(entries.get(false) ?? []).map(({ reversedBy }) => reversedBy)]
  const [opened = 0] = journals
    .pick({ id: { in: openedBy } }, ['posted'])
    .map(([, posted]) => posted)
    .sort((one, other) => other - one)
  return ({ id: payment, from, since }: FreeMoney) =>
    !takenOff.has(payment) && (from <= issuedOn || since < opened)
}

/** A payment and what corrects it. */
function versionsOf(call: ReadCall, payment: string): string[] {
  const correctedBy = call.records(Journals).get(payment)?.correctedBy
  return correctedBy ? [payment, ...versionsOf(call, correctedBy)] : [payment]
}

interface Use {
  invoice: Rec<StoredInvoice>
  payment: Rec<Journal>
  /** below nothing for money that went back */
  gross: Poisha
  day: string
  bounced?: string
}

export function bookUse(call: ChangeCall, { invoice, payment, gross, day, bounced }: Use) {
  const { id, party, number } = invoice
  const { vds_p: kept = 0, tds_p: tds = 0 } = payment.card ?? {}
  const vds = gross > 0 ? Math.round((kept * gross) / (payment.amount + kept + tds)) : 0
  const journal = moveAhead(call, payment, {
    ...{ party, amount: poisha(-gross) },
    since: gross > 0 ? call.records(Journals).need(invoice.journal).date : day,
    what: `${gross > 0 ? 'Paid ahead' : 'Paid back'}: invoice ${number} · ${partyNames(call)(party)}`,
  })
  call.records(InvoiceReceipts).add({
    ...{ invoice: id, place: payment.place, receivedOn: payment.date, gross, vds: poisha(vds) },
    ...{ tds: poisha(0), section: '', taxFinal: false, journal, undone: false },
    ...(bounced && { bounced }),
  })
}

interface Move {
  party: string
  /** onto what they have ahead; below nothing from there */
  amount: Poisha
  since: string
  what: string
}

/** Between what a customer owes and what they have ahead; it goes with the payment whose money that is. */
export function moveAhead(call: ChangeCall, payment: Rec<Journal>, { party, amount, since, what }: Move) {
  // nobody has to approve what follows from what is in the books
  const date = openDayFor(call, payment.date > since ? payment.date : since)
  const { id } = post(
    call,
    {
      ...{ date, what, party, shape: 'invoice', dir: 'move', source: AHEAD + payment.id },
      amount: poisha(Math.abs(amount)),
    },
    [
      { account: '1210', party, net: amount },
      { account: '2210', party, net: poisha(-amount) },
    ],
  )
  return id
}
