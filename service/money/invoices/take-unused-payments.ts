import { poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { namesOf } from '../contacts/parties'
import { balancesWith, netOf } from '../ledger/balances'
import { Journals } from '../ledger/ledger-records'
import { InvoiceReceipts, Invoices, type StoredInvoice } from './invoice-records'
import { openInvoicesOf } from './open-invoices'
import { settle } from './settle'

const MOST_LOOKED_AT = 50

/**
 * Money that a customer paid before their invoice was typed, or beyond what was open by then, pays this one. What the
 * books say they owe decides how much: a payment of a debt from before there were invoices here is used already.
 */
export function takeUnusedPayments(call: ChangeCall, { id, party, journal }: Rec<StoredInvoice>) {
  if (!call.records(Journals).need(journal).posted) return
  const names = { in: namesOf(call, party) }
  const payments = call
    .records(Journals)
    .find(
      { party: names, intent: 'customer_paid', posted: { from: 1 } },
      { by: 'posted', down: true, limit: MOST_LOOKED_AT },
    )
    .filter(({ reversedBy }) => !reversedBy)
  if (!payments.length) return
  let unused = unusedOf(call, party)
  for (const { id: payment, amount, card, place, date } of payments) {
    const { owed } = call.records(Invoices).need(id)
    const counted = call
      .records(InvoiceReceipts)
      .find({ journal: payment })
      .filter(({ undone }) => !undone)
    const { vds_p = 0, tds_p = 0 } = card ?? {}
    const left = amount + vds_p + tds_p - totalOf(counted, ({ gross }) => gross)
    const gross = Math.min(left, owed, unused)
    if (gross <= 0) continue
    const vds = Math.min(gross, vds_p - totalOf(counted, receipt => receipt.vds))
    call.records(InvoiceReceipts).add({
      ...{ invoice: id, journal: payment, place, receivedOn: date, undone: false },
      ...{ gross: poisha(gross), vds: poisha(vds), tds: poisha(0), section: '', taxFinal: false },
    })
    settle(call, id)
    unused -= gross
  }
}

/** By how much more is open on a customer's invoices than they owe. */
export function unusedOf(call: ReadCall, party: string) {
  const names = namesOf(call, party)
  const overpaid = call.records(Invoices).sum('owed', { party: { in: names }, owed: { to: -1 } })
  const open = totalOf(openInvoicesOf(call, party), ({ owed }) => owed) + overpaid
  return open - netOf(balancesWith(call, names).filter(({ account }) => account === '1210'))
}
