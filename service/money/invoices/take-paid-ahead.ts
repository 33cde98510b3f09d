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
import { openInvoicesOf } from './open-invoices'
import { settle } from './settle'
import { wasTakenOff } from './taken-off'

/**
 * What a customer paid ahead pays their open invoices, the oldest first: those of its day or later, and older ones that
 * opened only after it was recorded. It stays off an invoice that somebody took it off.
 */
export function takePaidAhead(call: ChangeCall, party: string) {
  const open = openInvoicesOf(call, party)
  const ahead = open.length ? freeAhead(call, party) : []
  for (const invoice of open) {
    const free = ahead.filter(({ left }) => left)
    if (!free.length) return
    const mayPay = whatMayPay(call, invoice)
    let { owed } = invoice
    for (const money of free) {
      if (!owed) break
      if (!mayPay(money)) continue
      const gross = poisha(Math.min(owed, money.left))
      bookUse(call, { invoice, payment: call.records(Journals).need(money.id), gross })
      money.left -= gross
      owed = poisha(owed - gross)
    }
    if (owed < invoice.owed) settle(call, invoice.id)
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
function whatMayPay(call: ReadCall, { id, journal, issuedOn }: Rec<StoredInvoice>) {
  const journals = call.records(Journals)
  const undone = call
    .records(InvoiceReceipts)
    .find({ invoice: id })
    .flatMap(receipt => (receipt.undone ? receipt.journal : []))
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
  gross: Poisha
}

function bookUse(call: ChangeCall, { invoice, payment, gross: amount }: Use) {
  const { id, party, number } = invoice
  const sent = call.records(Journals).need(invoice.journal)
  const { vds_p: kept = 0, tds_p: tds = 0 } = payment.card ?? {}
  const vds = Math.round((kept * amount) / (payment.amount + kept + tds))
  // nobody has to approve what follows from what is in the books
  const date = openDayFor(call, payment.date > sent.date ? payment.date : sent.date)
  const { id: journal } = post(
    call,
    {
      ...{ date, shape: 'invoice', dir: 'move', party, amount, source: AHEAD + payment.id },
      what: `Paid ahead: invoice ${number} · ${partyNames(call)(party)}`,
    },
    [
      { account: '2210', party, net: amount },
      { account: '1210', party, net: poisha(-amount) },
    ],
  )
  call.records(InvoiceReceipts).add({
    ...{ invoice: id, place: payment.place, receivedOn: payment.date, gross: amount, vds: poisha(vds) },
    ...{ tds: poisha(0), section: '', taxFinal: false, journal, undone: false },
  })
}
