import type { Billing } from '../../../model/leads/products'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { priceSettings } from './price-settings'
import { Sales } from './sales'

/** Taka before VAT of what was sold in some days: what comes in each month, and what came once. */
export function revenueOf(call: ReadCall, days: { from: string; to: string }) {
  const { products } = priceSettings(call)
  const sales = call
    .records(Sales)
    .totals(['billing', 'product', 'price'], { where: { paidOn: days, reversedOn: '' } })
  const monthlyOf = ({ price, billing, product }: (typeof sales)[number]) => {
    if (billing === 'once') return 0
    if (price !== null) return Number(price) / MONTHS[billing as Billing]
    // a year without a price of its own is worth what the same plan costs by the month
    const group = billing === 'yearly' && products.find(({ id }) => id === product)?.group
    return products.find(other => group && other.group === group && other.billing === 'monthly')?.price ?? 0
  }
  return {
    monthly: Math.round(sumOf(sales, sale => monthlyOf(sale) * sale.count)),
    once: sumOf(sales, ({ billing, price, count }) => (billing === 'once' ? Number(price) * count : 0)),
    isRecurring: products.some(({ billing }) => billing !== 'once'),
  }
}

const MONTHS: Record<Billing, number> = { once: 1, monthly: 1, yearly: 12 }
