import type { RuleKind, RuleOf } from '../../../model/incentives/rules'
import type { Earner, MonthFacts, SoldThing } from './month-facts'
import type { SalesOfMonth } from './sales-of-month'

/** An amount that a rule pays somebody, and why. */
export interface Pay {
  /** whole taka */
  amount: number
  text: string
  sale?: SoldThing
  /** of the payment that it is for */
  day?: string
  /** leaving up to this day takes it along */
  backUntil?: string
}

export interface RuleMonth {
  scheme: string
  /** whom the rule pays */
  earners: Earner[]
  sales: SalesOfMonth
  facts: MonthFacts
}

/** How a kind of rule pays: first what holds for everybody, then each person. */
export type PayRule<Kind extends RuleKind> = (
  part: RuleOf<Kind>,
  month: RuleMonth,
) => (person: Earner) => Pay[]
