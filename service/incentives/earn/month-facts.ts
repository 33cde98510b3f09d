import type { SchemeBody } from '../../../model/incentives/scheme'
import type { Sale } from '../../../model/leads/commission'
import type { EarnedLine } from './earned-line'

/** All that decides what people earn in a month. */
export interface MonthFacts {
  month: string
  /** payments count up to this day: the month's last one, or today while it runs */
  until: string
  /** those in force in the month, each with the version that counts */
  schemes: { id: string; body: SchemeBody }[]
  /** everybody who worked here in the month, switched on or off, and who left before it but has something coming */
  people: Earner[]
  /** that may bring a payment this month or count for it, or whose end was written down since the last approval */
  sales: SoldThing[]
  /** the month in which a day counts that became known at a moment: the first one from its own on that wasn't approved by then */
  countsIn(day: string, knownAt: string): string
  /** whether somebody was switched on in an earlier month, while a scheme was in force; only asked about what came late */
  wasOn(person: string, month: string): boolean
  /** somebody as they were in an earlier month, by which its rules judge them */
  asIn(person: Earner, month: string): Earner
  /** what was recorded for the month but scores, in the order in which it was */
  entries: MonthEntry[]
  /** the score that somebody got in each of these months, where there is one: the last that was entered */
  scoresOf(person: string, scheme: string, part: string, months: readonly string[]): readonly number[]
  /** what somebody was paid for earlier months, approved or not; only asked where it matters, as are the next three */
  earlier(person: string): readonly MonthLines[]
  /** what was in force in an earlier month */
  schemesIn(month: string): MonthFacts['schemes']
  /** all that somebody ever sold, whatever became of it */
  soldBy(person: string): readonly SoldThing[]
  /** ids of those who got a one-off bonus already, when it was due in an earlier month */
  gotBefore(scheme: string, part: string): ReadonlySet<string>
  /** what the last month with a statement of theirs ended below zero, else 0 */
  carried(person: string): number
}

export interface MonthLines {
  month: string
  lines: readonly EarnedLine[]
}

export interface Earner {
  id: string
  /** switched on for the month */
  isOn: boolean
  /** as on the month's last day, or on their own last one */
  fn: string
  team: string
  role: string
  /** by their level, or as they have a lead or a customer */
  worksLeads: boolean
  /** their last working day, once it's known; else empty */
  lastDay: string
}

export interface SoldThing extends Sale {
  id: string
  /** the moment at which it was written down */
  soldAt: string
  /** the same of its end, also where that was taken back since; empty for one that never ended */
  endedAt: string
}

export interface MonthEntry {
  person: string
  kind: 'event' | 'adjustment'
  scheme: string
  part: string
  /** how many, or taka */
  value: number
  note: string
}
