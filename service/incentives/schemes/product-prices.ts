/*
 * Turns the price settings into the products that rules can name, leaving out a commission or
 * price that is null.
 */
import type { ProductPrice } from '../../../model/incentives/scheme'
import { productLabels } from '../../../model/leads/products'
import type { ReadCall } from '../../kernel/call'
import { priceSettings } from '../../leads'

/** What the company sells, as rules name it. */
export function productPrices(call: ReadCall): ProductPrice[] {
  const { products } = priceSettings(call)
  // Labels are matched to products by place, so both must keep the same order.
  const labels = productLabels(products)
  return products.flatMap(({ id = '', commission, price, billing }, place) => ({
    ...{ plan: id, label: labels[place] ?? '' },
    ...(commission !== null && { commission }),
    ...(price !== null && { [billing === 'once' ? 'once' : 'monthly']: price }),
  }))
}
