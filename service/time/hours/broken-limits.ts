/*
 * Gathers the limits that somebody's counted days and weeks break, labels each with its period and
 * drops the checks that the policy has switched off.
 */
import { monthYear, shortDay } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { TimePolicy } from '../../../model/time/policy'
import type { BrokenLimit } from './broken-limit'
import type { CountedDay, CountedWeek } from './counted-days'
import { monthLimits } from './month-limits'
import { weekLimits } from './week-limits'

export interface Counts {
  days: CountedDay[]
  weeks: CountedWeek[]
}

/** Half as much again as allowed. */
const SERIOUS = 1.5

/** Where somebody went past the policy, month by month and week by week. */
export function brokenLimits({ days, weeks }: Counts, policy: TimePolicy) {
  // Replaces the ratio with a yes or no: 1.5 times what is allowed is serious already, 1.4 is not.
  const told = (limits: BrokenLimit[], at: string, period: string) =>
    limits.map(({ times, ...limit }) => ({ ...limit, at, period, isSerious: times >= SERIOUS }))
  // Days are grouped by the first seven characters, so 2026-12-01 falls under 2026-12. Months come
  // before weeks in the result.
  return [
    ...[...groupBy(days, ({ day }) => day.slice(0, 7))].flatMap(([month, ofMonth]) => {
      const period = monthYear(month)
      return told(monthLimits(ofMonth, policy, period), month, period)
    }),
    ...weeks.flatMap(week => {
      const period = `the week of ${shortDay(week.start)}`
      return told(weekLimits(week, policy, period), week.start, period)
    }),
  ].filter(({ check }) => !policy.off.includes(check))
}
