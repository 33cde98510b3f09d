import type { ModelPrice } from '../../../../model/assistant/settings'
import type { Spent } from '../engine'

/** US dollars for the tokens of a call. */
export function costOf(price: ModelPrice, { input, output, cached }: Spent) {
  const { cachedInput = price.input } = price
  return ((input - cached) * price.input + cached * cachedInput + output * price.output) / 1_000_000
}
