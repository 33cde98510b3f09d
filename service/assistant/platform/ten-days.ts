import { daysOf, monthEnd, monthStart } from '../../../model/dates'

/** What these days of a month are summed under beside each: 2026-12-1 for the 10th to the 19th. */
export const tenDaysOf = (day: string) => day.slice(0, 9)

/**
 * The same periods, with ten days as one where all of them are meant: of each, a sum of everybody who asked is read, which
 * takes half a second for thirty days where 30,000 people do.
 */
export function inTenDays(periods: string[]) {
  const isWhole = (day: string) =>
    daysOf(monthStart(day), monthEnd(day))
      .filter(other => tenDaysOf(other) === tenDaysOf(day))
      .every(other => periods.includes(other))
  const isDay = (period: string) => period.length === 10
  return [...new Set(periods.map(period => (isDay(period) && isWhole(period) ? tenDaysOf(period) : period)))]
}
