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
  const { product, plan: called, price, billing, rate, paidOn: day, reversedOn, endedAt, was = [] } = undone
  const before = { product, plan: called, price, billing, rate, paidOn: day }
  const sold = called === plan ? before : soldToday(call, plan)
  sales.change(undone.id, {
    ...{ ...sold, plan, paidOn, cancelledOn: '', reversedOn: '', endedAt: now },
    was: [...was, { ...before, reversedOn: '', until: endedAt }, { ...before, reversedOn, until: now }],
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
export const endSale = (
  call: ChangeCall,
  sale: string,
  end: Partial<Pick<Sale, 'cancelledOn' | 'reversedOn'>>,
) => call.records(Sales).change(sale, { ...end, endedAt: call.now.toISOString() })
