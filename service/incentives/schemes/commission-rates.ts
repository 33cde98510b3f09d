import type { RuleOf } from '../../../model/incentives/rules'
import type { SchemeRates } from '../../../model/incentives/scheme'
import type { ReadCall } from '../../kernel/call'
import { thisMonth } from '../statements/open-months'
import { productPrices } from './product-prices'
import { schemesIn } from './scheme-records'

export const commissionRates = (call: ReadCall): SchemeRates[] =>
  schemesIn(call, thisMonth(call)).flatMap(({ id, body }) => {
    const rules = body.parts.filter(({ kind }) => kind === 'plan_rate') as RuleOf<'plan_rate'>[]
    const rates: SchemeRates['rates'] = {}
    for (const rule of rules)
      for (const [product, rate] of Object.entries(rule.rates)) rates[product] = (rates[product] ?? 0) + rate
    return rules.length ? { scheme: id, name: body.name, rates } : []
  })

/** What was added to the price list since a scheme was published earns nothing until somebody says how much. */
export function withoutRate(call: ReadCall) {
  const prices = productPrices(call)
  return commissionRates(call).flatMap(({ scheme, name, rates }) => {
    const products = prices.flatMap(({ plan, label }) => (rates[plan] === undefined ? label : []))
    return products.length ? { scheme, name, products } : []
  })
}
