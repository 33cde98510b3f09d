import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import { poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { namesOf, partyNames, standingFor } from '../contacts/parties'
import { Journals, Lines } from '../ledger/ledger-records'
import { freeAhead } from './free-ahead'
import { InvoiceReceipts, paymentOf } from './invoice-records'
import { dueTo, openInvoicesOf, overpaidInvoicesOf } from './open-invoices'
import { spreadPayment } from './spread-payment'
import { moveAhead } from './take-paid-ahead'

/**
 * Money of a customer that nothing has used pays their oldest open invoices: it came before those were typed, or what it
 * paid was undone. What the books say they owe decides how much: a payment of a debt from before there were invoices here
 * is used already. Where more went back to them than they had ahead, it was this.
 */
export function takeUnusedPayments(call: ChangeCall, party: string) {
  let unused = unusedOf(call, party)
  if (unused <= 0) return
  let wentBack = -sumOf(freeAhead(call, party), ({ left }) => Math.min(0, left))
  if (!wentBack && !openInvoicesOf(call, party).length) return
  for (const { payment, left, vds } of unusedPayments(call, party)) {
    const gross = Math.min(left, unused)
    if (gross <= 0) continue
    const rest = spreadPayment(call, payment, { party, gross, vds, tds: 0 })
    const amount = poisha(Math.min(rest, wentBack))
    if (amount) {
      const payer = payment.party || party
      const what = `Paid back what they paid too much · ${partyNames(call)(payer)}`
      moveAhead(call, payment, { party: payer, amount, since: payment.date, what })
    }
    wentBack -= amount
    unused -= gross - rest + amount
    if (unused <= 0 || (rest && !wentBack)) return
  }
}

/** Entries that took more off what a customer owes than is counted on invoices, or was moved ahead since; the latest first. */
function unusedPayments(call: ReadCall, party: string) {
  const where = { party: { in: namesOf(call, standingFor(call)(party)) }, account: '1210' }
  const owed = new Map(
    call
      .records(Lines)
      .totals(['journal'], { where, sum: 'net' })
      .map(({ journal, sum }) => [String(journal), sum]),
  )
  const journals = { in: [...owed.keys()] }
  const receipts = groupBy(
    call
      .records(InvoiceReceipts)
      .find({ journal: journals })
      .filter(({ undone }) => !undone),
    ({ journal }) => journal,
  )
  const countedOf = (id: string) => totalOf(receipts.get(id) ?? [], ({ gross }) => gross)
  const entries = call.records(Journals).pick({ id: journals, reversedBy: '', reverses: '' }, ['source'])
  const left = new Map(
    [...groupBy(entries, ([id, source]) => paymentOf({ id, source }))].map(([payment, own]) => [
      payment,
      sumOf(own, ([id]) => -(owed.get(id) ?? 0) - countedOf(id)),
    ]),
  )
  const unused = [...left].flatMap(([id, amount]) => (amount > 0 ? id : []))
  return call
    .records(Journals)
    .find({ id: { in: unused }, reversedBy: '' }, { by: 'posted', down: true })
    .filter(({ shape, dir }) => shape !== 'invoice' || dir === 'in')
    .map(payment => ({
      payment,
      left: left.get(payment.id) ?? 0,
      vds: Math.max(
        0,
        (payment.card?.vds_p ?? 0) - totalOf(receipts.get(payment.id) ?? [], ({ vds }) => vds),
      ),
    }))
}

/** What they paid on no invoice. */
const unusedOf = (call: ReadCall, party: string) =>
  dueTo(call, party) + totalOf(overpaidInvoicesOf(call, party), ({ owed }) => owed)
