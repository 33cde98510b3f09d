import type { PriceSettings } from '../../../model/leads/products'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { keepPrices, priceSettings } from './price-settings'

/** What was sold before keeps its price. */
export function savePrices(call: ChangeCall, { products, offDays, ...settings }: PriceSettings) {
  if (products.some(({ name }) => !name)) refuse('Every product needs a name.')
  const before = priceSettings(call).offDays
  const isSame = before.length === offDays.length && before.every(day => offDays.includes(day))
  keepPrices(call, {
    ...settings,
    products: products.map(product => ({ ...product, id: product.id || randomText(8) })),
    // whoever changes something else doesn't part the sales team from the company's week
    ...(!isSame && { offDays, hasOffDays: true }),
  })
}
