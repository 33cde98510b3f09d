import { dayMonthShort, monthLater } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { poisha, splitByWeight } from '../../../model/poisha'
import { dueMonth } from './due-month'
import type { Earner } from './month-facts'
import type { PayRule, RuleMonth } from './pay-rule'

/** All of it at the target; close to it a matching share, where the rule says so. A quarter pays in its last month. */
export const targetBonus: PayRule<'target_bonus'> =
  (part, { scheme, sales, facts }) =>
  person => {
    const months = monthsOf(part.period, facts.month)
    if (!months.length) return []
    const { measure, amount, target, prorataFrom } = part
    const scores = measure === 'kpi' ? facts.scoresOf(person.id, scheme, part.id, months) : []
    if (measure === 'kpi' && !scores.length) return []
    const sold = sales.newIn(person, months)
    const reached = {
      customers: () => sold.length,
      revenue: () => sumOf(sold, ({ price }) => price ?? 0),
      kpi: () => sumOf(scores) / scores.length,
    }[measure]()
    const part100 = partReached(reached, target, part.lowerIsBetter)
    const least = prorataFrom ?? 100
    if (part100 < least) return []
    const figure = measure === 'revenue' ? formatTaka : plainNumber
    const share = Math.min(part100, 100)
    return [
      {
        amount: Math.round((amount * share) / 100),
        text: `${figure(reached)} of ${figure(target)}${share < 100 ? `: ${plainNumber(share)}% of ${formatTaka(amount)}` : ''}`,
      },
    ]
  }

/** The months that a target is counted over, where it is paid in this one. */
function monthsOf(period: 'month' | 'quarter', month: string) {
  if (period === 'month') return [month]
  return Number(month.slice(5)) % 3 ? [] : [monthLater(month, -2), monthLater(month, -1), month]
}

/** A score that was entered for the month; without one nothing is known, and nothing paid. */
export const score: PayRule<'kpi'> =
  ({ id, name, target, threshold, maxPct, amount, lowerIsBetter }, { scheme, facts }) =>
  person => {
    const [reached] = facts.scoresOf(person.id, scheme, id, [facts.month])
    if (reached === undefined) return []
    const part100 = partReached(reached, target, lowerIsBetter)
    if (part100 < threshold) return []
    const share = Math.min(part100, maxPct)
    const what = `${name || 'Score'} ${plainNumber(reached)} of ${plainNumber(target)}`
    return [
      {
        amount: Math.round((amount * share) / 100),
        text: `${what}: ${plainNumber(share)}% of ${formatTaka(amount)}`,
      },
    ]
  }

/** In per cent, without the last digits in which 72 of 90 isn't quite 80. */
function partReached(reached: number, target: number, lowerIsBetter = false) {
  const [part, whole] = lowerIsBetter ? [target, reached] : [reached, target]
  return whole ? Number(((part * 100) / whole).toPrecision(12)) : Number.POSITIVE_INFINITY
}

const plainNumber = (value: number) => String(Math.round(value * 100) / 100)

export const perEvent: PayRule<'per_event'> =
  ({ id, amount }, { scheme, facts }) =>
  person =>
    facts.entries
      .filter(one => one.person === person.id && one.scheme === scheme && one.part === id)
      .map(({ value, note }) => ({
        amount: Math.round(value * amount),
        text: `${plainNumber(value)} × ${formatTaka(amount)}${note ? ` · ${note}` : ''}`,
      }))

/** One pot for all whom the scheme is for; its shares add up to it. */
export const share: PayRule<'pool'> = ({ source, amount, percent, split }, month) => {
  const { earners } = month
  const sold = earners.map(person => soldBy(person, month))
  const pot = source === 'fixed' ? amount : Math.round((sumOf(sold) * percent) / 100)
  const weights = split === 'equal' ? earners.map(() => 1) : sold
  // whole taka are shared out as whole poisha are
  const shares = pot > 0 && sumOf(weights) > 0 ? splitByWeight(poisha(pot), weights) : []
  const how = split === 'equal' ? `shared by ${earners.length}` : 'by each person’s sales'
  const byPerson = new Map(earners.map(({ id }, at) => [id, shares[at] ?? 0]))
  return ({ id }) => {
    const own = byPerson.get(id)
    return own ? [{ amount: own, text: `A pot of ${formatTaka(pot)}, ${how}` }] : []
  }
}

/** In whole taka, so that they can be weighed. */
const soldBy = (person: Earner, { sales }: RuleMonth) =>
  Math.round(sumOf(sales.newIn(person), ({ price }) => price ?? 0))

/** Once, also where its month or its condition was changed after somebody got it. */
export const oneOff: PayRule<'one_off'> = (part, { scheme, facts }) => {
  if (dueMonth(part) !== facts.month) return () => []
  const { id: rule, amount, stayUntil } = part
  const have = facts.gotBefore(scheme, rule)
  return ({ id, lastDay }) =>
    have.has(id) || (stayUntil && lastDay && lastDay < stayUntil)
      ? []
      : [{ amount, text: stayUntil ? `Still here on ${dayMonthShort(stayUntil)}` : 'Paid once' }]
}
