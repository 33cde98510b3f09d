import { poisha } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { openDayFor } from '../close/month-records'
import { namesOf, partyNames } from '../contacts/parties'
import { netOf } from '../ledger/balances'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { AHEAD, InvoiceReceipts, Invoices, type StoredInvoice } from './invoice-records'
import { openInvoicesOf } from './open-invoices'
import { settle } from './settle'

/** What a customer paid ahead pays their next invoices, the oldest money first. */
export function takePaidAhead(
  call: ChangeCall,
  invoice: Rec<StoredInvoice>,
  isFor: (payment: Rec<Journal>) => boolean = () => true,
) {
  const { id, journal } = invoice
  const party = { in: namesOf(call, invoice.party) }
  const sent = call.records(Journals).need(journal)
  if (!sent.posted) return
  const payments = call
    .records(Journals)
    .find(
      { party, intent: { in: ['paid_ahead', 'personal_account_in'] }, posted: { from: 1 } },
      { by: 'posted' },
    )
    .filter(payment => !payment.reversedBy && isPaidAhead(payment))
  let elsewhere = payments.length ? usedElsewhere(call, party) : 0
  for (const payment of payments) {
    const { owed } = call.records(Invoices).need(id)
    if (owed <= 0) return
    const { vds_p: vds = 0, tds_p: tds = 0 } = payment.card ?? {}
    const brought = payment.amount + vds + tds
    const unused = brought - usedOf(call, payment)
    const gross = isFor(payment) ? Math.min(owed, unused - elsewhere) : 0
    elsewhere = Math.max(0, elsewhere - unused)
    if (gross > 0) bookUse(call, { invoice, payment, gross, vds: Math.round((vds * gross) / brought) }, sent)
  }
}

const isPaidAhead = (payment: Journal) => payment.intent === 'paid_ahead' || isOnOwnAccount(payment)

/** Onto a director's own account customers pay what they owe in no other way, so it pays that first. */
export const isOnOwnAccount = ({ intent, card }: Journal) =>
  intent === 'personal_account_in' && card?.account_id === '2210'

export function payWithAhead(call: ChangeCall, { id, party }: Rec<Journal>) {
  for (const invoice of openInvoicesOf(call, party))
    takePaidAhead(call, invoice, payment => payment.id === id)
}

/** What was there before an invoice, and is free only now, pays it as well; not what somebody took off it again. */
export function takeEarlierMoney(call: ChangeCall, party: string) {
  for (const invoice of openInvoicesOf(call, party))
    takePaidAhead(
      call,
      invoice,
      ({ id, date }) => date <= invoice.issuedOn && !wasTakenOff(call, { payment: id, invoice: invoice.id }),
    )
}

function wasTakenOff(call: ChangeCall, { payment, invoice }: { payment: string; invoice: string }) {
  const uses = call.records(Journals).find({ source: AHEAD + payment, reversedBy: { not: '' } })
  const journal = { in: uses.map(({ id }) => id) }
  return call
    .records(InvoiceReceipts)
    .find({ journal })
    .some(receipt => receipt.invoice === invoice)
}

/** Money ahead that was corrected pays the invoices again that it paid before; not those it was taken from by itself. */
export function payAgain(call: ChangeCall, { corrects }: Rec<Journal>) {
  const { why } = call.records(Journals).need(corrects)
  const uses = call
    .records(Journals)
    .find({ source: AHEAD + corrects })
    .filter(use => use.reversedBy && use.why === why)
  const receipts = call.records(InvoiceReceipts).find({ journal: { in: uses.map(({ id }) => id) } })
  for (const id of new Set(receipts.map(({ invoice }) => invoice)))
    takePaidAhead(call, call.records(Invoices).need(id))
}

const usedOf = (call: ChangeCall, { id }: Rec<Journal>) =>
  call
    .records(Journals)
    .find({ source: AHEAD + id })
    .reduce((sum, { amount, reversedBy }) => sum + (reversedBy ? 0 : amount), 0)

/** Paid back since, or set against an invoice by a journal of whoever keeps the books. */
function usedElsewhere(call: ChangeCall, party: { in: string[] }) {
  const lines = call.records(Lines).find({ party, account: '2210' })
  const others = new Set(
    call
      .records(Journals)
      .find({ id: { in: lines.map(({ journal }) => journal) } })
      .filter(entry => entry.shape === 'manual' || (entry.shape === 'quick' && !isPaidAhead(entry)))
      .filter(({ reversedBy }) => !reversedBy)
      .map(({ id }) => id),
  )
  return Math.max(0, netOf(lines.filter(({ journal }) => others.has(journal))))
}

interface Use {
  invoice: Rec<StoredInvoice>
  payment: Rec<Journal>
  gross: number
  vds: number
}

function bookUse(call: ChangeCall, { invoice, payment, gross, vds }: Use, sent: Rec<Journal>) {
  const { id, party, number } = invoice
  const amount = poisha(gross)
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
  settle(call, id)
}
