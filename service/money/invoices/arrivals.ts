import { groupBy } from '../../../model/group-by'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { Requests } from '../ledger/requests'
import { TaxRuleRows, taxRuleOn } from '../tax/tax-rules'
import { Invoices, type StoredInvoice } from './invoice-records'
import { latestOpenInvoices } from './open-invoices'
import { receiptOf } from './receive-payment'

/** What a bank line says when an invoice is paid: all that is owed, or less the VAT and the tax that customers keep. */
interface Arrival {
  invoice: string
  number: string
  party: string
  /** what is owed, and what of it arrives */
  owed: Poisha
  amount: Poisha
  vds: Poisha
  tds: Poisha
}

/** By the amount that arrives, for each of the rates at which customers kept tax. */
const knownArrivals = keptWhile(
  [Invoices, Requests, TaxRuleRows],
  () => new Map<string, Map<number, Arrival[]>>(),
)

/** Customers keep tax at the rate of the day on which they pay. */
export function expectedArrivals(call: ReadCall) {
  const open = latestOpenInvoices(call)
  const byRates = knownArrivals(call)
  return ({ date, amount }: { date: string; amount: number }) => {
    const rates = (['tds_goods', 'tds_services'] as const)
      .map(key => taxRuleOn(call, key, date).setting)
      .join()
    const known = byRates.get(rates)
    const byAmount =
      known ??
      groupBy(
        open.flatMap(invoice => arrivalsOf(call, invoice, date)),
        arrival => arrival.amount,
      )
    if (!known) byRates.set(rates, byAmount)
    return byAmount.get(amount) ?? []
  }
}

function arrivalsOf(call: ReadCall, invoice: Rec<StoredInvoice>, day: string): Arrival[] {
  const { id, number, party, owed } = invoice
  const none = poisha(0)
  const { vds_p, tds_p } = receiptOf(call, invoice, {
    ...{ gross_p: owed, received_on: day, vds_customer: true },
  })
  const kept = [
    [none, none],
    [vds_p, tds_p],
    [none, tds_p],
    [vds_p, none],
  ] as const
  const found = kept.map(([vds, tds]) => ({
    ...{ invoice: id, number, party, owed, vds, tds },
    amount: poisha(owed - vds - tds),
  }))
  return found.filter(({ amount }, at) => found.findIndex(other => other.amount === amount) === at)
}
