import type { Sale } from '../../../model/leads/commission'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { priceSettings } from './price-settings'
import { Sales } from './sales'

/** Taka before VAT of what was sold in some days: what comes in each month, and what came once. */
export function revenueOf(call: ReadCall, days: { from: string; to: string }) {
  const { products } = priceSettings(call)
  const sales = call.records(Sales).find({ paidOn: days, reversedOn: '' })
  const monthlyOf = ({ price, billing, product }: Sale) => {
    if (billing === 'once') return 0
    if (billing === 'monthly') return price ?? 0
    if (price !== null) return price / 12
    // a year without a price of its own is worth what the same plan costs by the month
    const group = products.find(({ id }) => id === product)?.group
    return products.find(other => group && other.group === group && other.billing === 'monthly')?.price ?? 0
  }
  return {
    monthly: Math.round(sumOf(sales, monthlyOf)),
    once: sumOf(sales, ({ billing, price }) => (billing === 'once' ? (price ?? 0) : 0)),
    isRecurring: products.some(({ billing }) => billing !== 'once'),
  }
}
