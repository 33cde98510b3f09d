/*
 * Gathers the commission rates of the schemes in force this month, and finds the products that
 * none of them rates. Drafts play no part, as only published versions are read.
 */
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
    // Rules of one scheme add up: rates of 10 and 5 for the same product give 15.
    for (const rule of rules)
      for (const [product, rate] of Object.entries(rule.rates)) rates[product] = (rates[product] ?? 0) + rate
    return rules.length ? { scheme: id, name: body.name, rates } : []
  })

/** What was added to the price list since schemes were published earns nothing until one of them says how much. */
export function withoutRate(call: ReadCall) {
  const schemes = commissionRates(call)
  // A rate of 0 counts as a rate; only a product that no scheme mentions is unrated.
  const unrated = productPrices(call).filter(({ plan }) =>
    schemes.every(({ rates }) => rates[plan] === undefined),
  )
  const products = unrated.map(({ label }) => label)
  return products.length ? schemes.map(({ scheme, name }) => ({ scheme, name, products })) : []
}
