import type { SimInputs } from '../../../../model/incentives/methods'
import { isScored, RULE_KINDS, type RuleOf, type RulePart } from '../../../../model/incentives/rules'

/** Two products that somebody signs, as the simulator begins. */
export const firstInputs = (plans: string[]): SimInputs => ({
  deals: plans.slice(0, 2).map((plan, place) => ({ plan, annual: false, count: place ? 1 : 3 })),
  ...{ scores: {}, events: {}, keepMonths: 12 },
})

type ScoredRule = RuleOf<'kpi'> | RuleOf<'target_bonus'>

export const scoredIn = (parts: RulePart[]) => parts.filter((part): part is ScoredRule => isScored(part))

export const countedIn = (parts: RulePart[]) => parts.filter(part => part.kind === 'per_event')

/** Whether what is sold decides what a scheme pays. */
export const countsSales = (parts: RulePart[]) =>
  parts.some(
    part =>
      RULE_KINDS[part.kind].sales ||
      (part.kind === 'target_bonus' && part.measure !== 'kpi') ||
      (part.kind === 'pool' && part.source === 'revenue'),
  )

export const scoreOf = ({ id, target }: ScoredRule, { scores }: SimInputs) => scores[id] ?? target
export const eventsOf = ({ id }: RulePart, { events }: SimInputs) => events[id] ?? 1

/** What is sent: an entry for each rule that takes one, and none for those that are gone. */
export const inputsFor = (parts: RulePart[], typed: SimInputs): SimInputs => ({
  ...typed,
  scores: Object.fromEntries(scoredIn(parts).map(part => [part.id, scoreOf(part, typed)])),
  events: Object.fromEntries(countedIn(parts).map(part => [part.id, eventsOf(part, typed)])),
})
