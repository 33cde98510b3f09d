import type { RulePart } from '../../../model/incentives/rules'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import type { Earner } from './month-facts'
import type { Pay } from './pay-rule'

type Limits = Pick<RulePart, 'cap' | 'floor'>

/** Before the month began: all they still earn is what they sold, where that came late. */
export const hasLeft = ({ lastDay }: Pick<Earner, 'lastDay'>, month: string) =>
  lastDay !== '' && lastDay < month

export const limitsFor = ({ cap, floor }: Limits, person: Earner, month: string): Limits =>
  hasLeft(person, month) ? { cap } : { cap, floor }

/** A rule's most and least for a person and month: what goes over the most is cut off its last amounts. */
export function withinLimits({ cap, floor }: Limits, pay: Pay[]): Pay[] {
  let left = cap || Number.POSITIVE_INFINITY
  const paid = pay.map(one => {
    const amount = Math.min(one.amount, left)
    left -= amount
    return amount < one.amount
      ? { ...one, amount, text: `${one.text} · at most ${formatTaka(cap)} a month` }
      : one
  })
  const missing = (floor ?? 0) - sumOf(paid, ({ amount }) => amount)
  return missing > 0
    ? [...paid, { amount: missing, text: `Made up to the guaranteed ${formatTaka(floor)} a month` }]
    : paid
}
