import { groupBy } from '../../../model/group-by'
import { totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { namesOf, standingFor } from '../contacts/parties'
import { balancesWith, netOf } from '../ledger/balances'
import { Journals, Lines } from '../ledger/ledger-records'
import { InvoiceReceipts, Invoices } from './invoice-records'
import { openInvoicesOf, owedInvoicesOf } from './open-invoices'
import { spreadPayment } from './spread-payment'

/**
 * Money of a customer that nothing has used pays their oldest open invoices: it came before those were typed, or what it
 * paid was undone. What the books say they owe decides how much: a payment of a debt from before there were invoices here
 * is used already.
 */
export function takeUnusedPayments(call: ChangeCall, party: string) {
  let unused = openInvoicesOf(call, party).length ? unusedOf(call, party) : 0
  if (unused <= 0) return
  for (const { payment, left, vds } of unusedPayments(call, party)) {
    const gross = Math.min(left, unused)
    if (gross <= 0) continue
    const rest = spreadPayment(call, payment, { party, gross, vds, tds: 0 })
    unused -= gross - rest
    if (rest || unused <= 0) return
  }
}

/** Entries that took more off what a customer owes than is counted on invoices, the latest first. */
function unusedPayments(call: ReadCall, party: string) {
  const names = { in: namesOf(call, standingFor(call)(party)) }
  const paid = new Map(
    call
      .records(Lines)
      .totals(['journal'], { where: { party: names, account: '1210' }, sum: 'net' })
      .flatMap(({ journal, sum }) => (sum < 0 ? [[String(journal), -sum]] : [])),
  )
  const journals = { in: [...paid.keys()] }
  const receipts = groupBy(
    call
      .records(InvoiceReceipts)
      .find({ journal: journals })
      .filter(({ undone }) => !undone),
    ({ journal }) => journal,
  )
  return call
    .records(Journals)
    .find({ id: journals, reversedBy: '', reverses: '' }, { by: 'posted', down: true })
    .filter(({ shape }) => shape !== 'invoice')
    .map(payment => {
      const counted = receipts.get(payment.id) ?? []
      return {
        payment,
        left: (paid.get(payment.id) ?? 0) - totalOf(counted, ({ gross }) => gross),
        vds: Math.max(0, (payment.card?.vds_p ?? 0) - totalOf(counted, ({ vds }) => vds)),
      }
    })
}

/** By how much more is open on a customer's invoices than they owe. */
export function unusedOf(call: ReadCall, party: string) {
  const names = namesOf(call, standingFor(call)(party))
  const overpaid = call.records(Invoices).sum('owed', { party: { in: names }, owed: { to: -1 } })
  const open = totalOf(owedInvoicesOf(call, party), ({ owed }) => owed) + overpaid
  return open - netOf(balancesWith(call, names).filter(({ account }) => account === '1210'))
}
