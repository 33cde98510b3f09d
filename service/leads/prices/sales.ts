import { dayBegins } from '../../../model/dates'
import type { Sale, SoldAs } from '../../../model/leads/commission'
import { productForPlan } from '../../../model/leads/products'
import type { ChangeCall } from '../../kernel/call'
import { kind, type Rec } from '../../kernel/store/kind'
import type { StoredLead } from '../leads'
import { leadsFor } from '../sight'
import { priceSettings } from './price-settings'

interface StoredSale extends Sale {
  /** the moment at which it was written down, and that of its last end, also where that was taken back since; else empty */
  soldAt: string
  endedAt: string
}

/** What was sold, at the price and the share of that day: later prices change nothing about it. */
export const Sales = kind<StoredSale>('sale', {
  area: null,
  seenBy: call => ('owner' in leadsFor(call) || 'any' in leadsFor(call) ? { seller: call.me.id } : {}),
  history: true,
  columns: ['lead', 'seller', 'paidOn', 'cancelledOn', 'reversedOn', 'billing', 'product', 'price'],
  indexes: [
    ['lead'],
    ['seller', 'paidOn'],
    ['cancelledOn'],
    ['paidOn', 'reversedOn', 'billing', 'product', 'price'],
  ],
  upgrades: [
    (old: Sale): StoredSale => {
      const end = old.reversedOn || old.cancelledOn
      return { ...old, soldAt: dayBegins(old.paidOn), endedAt: end && dayBegins(end) }
    },
  ],
})

/** A win that was undone to put it right stays the same sale: months that were paid for it move by the difference alone. */
export function sellTo(call: ChangeCall, { id: lead, owner }: Rec<StoredLead>, plan: string, paidOn: string) {
  const seller = owner || call.me.id
  const sales = call.records(Sales)
  const now = call.now.toISOString()
  const undone = sales
    .find({ lead, seller })
    .find(one => one.reversedOn && one.paidOn.slice(0, 7) === paidOn.slice(0, 7))
  if (!undone) {
    const sold = { ...soldToday(call, plan), plan, paidOn }
    return sales.add({ ...sold, lead, seller, cancelledOn: '', reversedOn: '', soldAt: now, endedAt: '' }).id
  }
  const sold = undone.plan === plan ? undone : soldToday(call, plan)
  const { product, price, billing, rate } = sold
  sales.change(undone.id, {
    ...{ product, price, billing, rate, plan, paidOn },
    ...{ cancelledOn: '', reversedOn: '', endedAt: now, was: stoodUntil(undone, now) },
  })
  return undone.id
}

function soldToday(call: ChangeCall, plan: string): Omit<SoldAs, 'plan' | 'paidOn'> {
  const product = productForPlan(priceSettings(call).products, plan)
  return {
    ...{ product: product?.id ?? '', price: product?.price ?? null },
    ...{ billing: product?.billing ?? 'once', rate: product?.commission ?? null },
  }
}

/** They cancelled, it was no win, or neither after all; commission that was paid by then follows. */
export function endSale(
  call: ChangeCall,
  id: string,
  end: Partial<Pick<Sale, 'cancelledOn' | 'reversedOn'>>,
) {
  const sale = call.records(Sales).need(id)
  const now = call.now.toISOString()
  const isEnded = Boolean(sale.cancelledOn || sale.reversedOn)
  return call.records(Sales).change(id, {
    ...{ ...end, endedAt: now },
    ...(isEnded && { was: stoodUntil(sale, now) }),
  })
}

/** Months that were approved meanwhile went by what was known then. */
function stoodUntil(sale: StoredSale, until: string): NonNullable<Sale['was']> {
  const { product, plan, price, billing, rate, paidOn, cancelledOn, reversedOn, endedAt, was = [] } = sale
  const sold = { product, plan, price, billing, rate, paidOn }
  const known = was.at(-1)?.until === endedAt ? [] : [{ ...sold, reversedOn: '', until: endedAt }]
  return [...was, ...known, { ...sold, cancelledOn, reversedOn, until }]
}
