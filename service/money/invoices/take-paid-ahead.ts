import { sumOf } from '../../../model/numbers'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { openDayFor } from '../close/month-records'
import { namesOf, partyNames, standingFor } from '../contacts/parties'
import { balancesWith, netOf } from '../ledger/balances'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { AHEAD, InvoiceReceipts, type StoredInvoice } from './invoice-records'
import { openInvoicesOf } from './open-invoices'
import { settle } from './settle'

/**
 * What a customer paid ahead pays their open invoices of its day or later, whichever was typed first: the oldest money pays
 * the oldest invoice. An invoice that is `due` it pays whatever their days are; not one that somebody took it off.
 */
export function takePaidAhead(call: ChangeCall, party: string, due: ReadonlySet<string> = new Set()) {
  const open = openInvoicesOf(call, party)
  const ahead = open.length ? unusedAhead(call, party) : []
  for (const invoice of open) {
    let { owed } = invoice
    for (const money of ahead) {
      if (!owed) break
      if (!money.left || (money.from > invoice.issuedOn && !due.has(invoice.id))) continue
      const payment = call.records(Journals).need(money.id)
      if (wasTakenOff(call, payment, invoice.id)) continue
      const gross = poisha(Math.min(owed, money.left))
      bookUse(call, { invoice, payment, gross })
      money.left -= gross
      owed = poisha(owed - gross)
    }
  }
}

/** Most have no invoice to pay yet, which is known before thousands of earlier ones are read. */
export function payWithAhead(call: ChangeCall, payment: Rec<Journal>) {
  const { party } = payment
  const from = paysFrom(payment)
  if (openInvoicesOf(call, party).some(({ issuedOn }) => issuedOn >= from)) takePaidAhead(call, party)
}

export const isPaidAhead = ({ intent, card }: Journal) =>
  intent === 'paid_ahead' || (intent === 'personal_account_in' && card?.account_id === '2210')

const AHEAD_INTENTS = ['paid_ahead', 'personal_account_in'] as const

/** Onto a director's own account customers pay what they owe in no other way, so that pays whatever is open. */
const paysFrom = ({ intent, date, lateFor }: Paid) => (intent === 'paid_ahead' ? (lateFor ?? date) : '')

type Paid = Pick<Journal, 'intent' | 'date'> & { lateFor?: string | null }

/** Taking it off an invoice holds for what corrects the payment, too; a correction itself takes it off none. */
function wasTakenOff(call: ReadCall, payment: Rec<Journal>, invoice: string): boolean {
  const { id, corrects, reversedBy, why } = payment
  const uses = call
    .records(Journals)
    .find({ source: AHEAD + id, reversedBy: { not: '' } })
    .filter(use => !reversedBy || use.why !== why)
  const receipts = call.records(InvoiceReceipts).find({ journal: { in: uses.map(use => use.id) } })
  return (
    receipts.some(receipt => receipt.invoice === invoice) ||
    (corrects !== '' && wasTakenOff(call, call.records(Journals).need(corrects), invoice))
  )
}

/** Money ahead that was corrected pays the invoices again that it paid before; not those it was taken from by itself. */
export function payAgain(call: ChangeCall, { corrects, party }: Rec<Journal>) {
  const { why } = call.records(Journals).need(corrects)
  const uses = call
    .records(Journals)
    .find({ source: AHEAD + corrects })
    .filter(use => use.reversedBy && use.why === why)
  const receipts = call.records(InvoiceReceipts).find({ journal: { in: uses.map(({ id }) => id) } })
  const paid = new Set(receipts.map(({ invoice }) => invoice))
  const customers = new Set([party, ...uses.map(use => use.party)].map(standingFor(call)))
  for (const customer of customers) takePaidAhead(call, customer, paid)
}

/** What is left of each payment, the oldest first. Of ten thousand that is found in a few queries, if not by the balance. */
function unusedAhead(call: ReadCall, customer: string) {
  const names = namesOf(call, standingFor(call)(customer))
  if (netOf(balancesWith(call, names).filter(({ account }) => account === '2210')) >= 0) return []
  const [journals, party] = [call.records(Journals), { in: names }]
  const moved = new Map<string, number>()
  for (const [, journal, net] of call.records(Lines).pick({ party, account: '2210' }, ['journal', 'net']))
    moved.set(journal, (moved.get(journal) ?? 0) + net)
  const payments = journals
    .pick({ party, intent: { in: AHEAD_INTENTS }, posted: { from: 1 }, reversedBy: '' }, [
      ...(['posted', 'intent', 'date', 'lateFor'] as const),
    ])
    .filter(([id]) => moved.has(id))
    .sort(([, one], [, other]) => one - other)
  const uses = journals.pick({ source: { in: payments.map(([id]) => AHEAD + id) }, reversedBy: '' }, [
    ...(['source', 'amount'] as const),
  ])
  const used = new Map<string, number>()
  for (const [, source, amount] of uses) used.set(source, (used.get(source) ?? 0) + amount)

  const others = new Map(moved)
  for (const [id] of [...payments, ...uses]) others.delete(id)
  let elsewhere = usedElsewhere(call, others)
  return payments.map(([id, _, intent, date, lateFor]) => {
    const unused = -(moved.get(id) ?? 0) - (used.get(AHEAD + id) ?? 0)
    const left = Math.max(0, unused - elsewhere)
    elsewhere = Math.max(0, elsewhere - unused)
    return { id, left, from: paysFrom({ intent, date, lateFor }) }
  })
}

/** Paid back since, or set against an invoice by a journal of whoever keeps the books. */
function usedElsewhere(call: ReadCall, moved: ReadonlyMap<string, number>) {
  const entries = call
    .records(Journals)
    .findMany({ id: { in: [...moved.keys()] }, reversedBy: '' })
    .filter(({ shape }) => shape === 'manual' || shape === 'quick')
  return Math.max(
    0,
    sumOf(entries, ({ id }) => moved.get(id) ?? 0),
  )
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
  settle(call, id)
}
