import type { SchemeBody } from '../../../model/incentives/scheme'
import type { Sale } from '../../../model/leads/commission'
import type { EarnedLine } from './earned-line'

/** All that decides what people earn in a month. */
export interface MonthFacts {
  month: string
  /** those in force in the month, each with the version that counts */
  schemes: { id: string; body: SchemeBody }[]
  /** everybody who worked here in the month, on or off */
  people: Earner[]
  /** with an id each; also those of earlier months that still bring payments, or ended since */
  sales: SoldThing[]
  /** what was recorded for the month: scores, counts and corrections */
  entries: MonthEntry[]
  /** the first month ≥ this one's that wasn't approved when a sale became known: what comes late counts there */
  countsIn(day: string, knownAt: string): string
  /** what somebody was paid for earlier months, approved or not */
  earlier(person: string): readonly EarnedLine[]
  /** of whole quarters: the sales' first payments count there, scores as they were entered */
  scoresOf(person: string, scheme: string, part: string, months: readonly string[]): readonly number[]
}

export interface Earner {
  id: string
  /** switched on for the month */
  isOn: boolean
  /** as on the month's last day, or on their own last one */
  fn: string
  team: string
  role: string
  worksLeads: boolean
  /** their last working day, once it's known; else empty */
  lastDay: string
}

export interface SoldThing extends Sale {
  id: string
  /** moments at which it was written down, and at which its end was */
  soldAt: string
  endedAt: string
}

export interface MonthEntry {
  person: string
  kind: 'event' | 'score' | 'adjustment'
  scheme: string
  part: string
  /** a score, a count, or taka */
  value: number
  note: string
}
