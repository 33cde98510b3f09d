import { todayBd } from '../../../model/dates'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { partyNames } from '../contacts/parties'
import { Invoices, type StoredInvoice } from './invoice-records'
import { previewReceipt, receivePayment } from './receive-payment'
import { needInvoice } from './record-invoice'

/** What a bank line says when an invoice is paid: all that is owed, or less the VAT and the tax that customers keep. */
interface Arrival {
  invoice: string
  number: string
  party: string
  amount: Poisha
  vds: Poisha
  tds: Poisha
}

const MOST_LOOKED_AT = 2000

/** By the amount that arrives. */
export function expectedArrivals(call: ReadCall) {
  const byAmount = new Map<number, Arrival[]>()
  const open = call
    .records(Invoices)
    .find({ isOpen: true }, { by: 'issuedOn', down: true, limit: MOST_LOOKED_AT })
  for (const invoice of open)
    for (const arrival of arrivalsOf(call, invoice))
      byAmount.set(arrival.amount, [...(byAmount.get(arrival.amount) ?? []), arrival])
  return byAmount
}

function arrivalsOf(call: ReadCall, { id, number, party, owed }: Rec<StoredInvoice>): Arrival[] {
  const none = poisha(0)
  const { vds_p, tds_p } = previewReceipt(call, id, {
    ...{ gross_p: owed, received_on: todayBd(call.now), vds_customer: true },
  })
  const kept = [
    [none, none],
    [vds_p, tds_p],
    [none, tds_p],
    [vds_p, none],
  ] as const
  const found = kept.map(([vds, tds]) => ({
    ...{ invoice: id, number, party: partyNames(call)(party), vds, tds },
    amount: poisha(owed - vds - tds),
  }))
  return found.filter(({ amount }, at) => found.findIndex(other => other.amount === amount) === at)
}

/** Settles an invoice by a bank line; what is missing to the amount owed was kept. */
export function payFromBank(
  call: ChangeCall,
  id: string,
  { place, date, amount }: { place: string; date: string; amount: number },
) {
  const invoice = needInvoice(call, id)
  const arrival =
    arrivalsOf(call, invoice).find(one => one.amount === amount) ??
    refuse(`The amount doesn’t fit invoice ${invoice.number} any more. Record the payment there.`, 'stale')
  const { vds, tds } = arrival
  return receivePayment(call, id, {
    ...{ place_id: place, received_on: date, gross_p: invoice.owed, vds_p: vds, tds_p: tds },
  })
}
