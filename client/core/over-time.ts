import { addDays, daysBetween } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import { sumOf } from '../../model/numbers'
import type { DateRange } from './date-ranges'

/** In days; a longer stretch is read by month. */
const LONGEST_BY_DAY = 92

/** Figures of a chart by day, with the days on which nothing happened, and by month for more than a quarter. */
export function overTime<Name extends string>(
  rows: ({ day: string } & Record<Name, number>)[],
  names: Name[],
  { preset, from, to }: DateRange,
) {
  const isByMonth = preset === 'all' || daysBetween(from, to) > LONGEST_BY_DAY
  const byPeriod = groupBy(rows, ({ day }) => (isByMonth ? day.slice(0, 7) : day))
  const periods = isByMonth
    ? [...byPeriod.keys()]
    : Array.from({ length: daysBetween(from, to) + 1 }, (_, index) => addDays(from, index))
  const points = periods.map(period => {
    const sums = names.map(name => [name, sumOf(byPeriod.get(period) ?? [], row => row[name])])
    return { period, ...(Object.fromEntries(sums) as Record<Name, number>) }
  })
  return { isByMonth, points, labels: periods.map(period => (isByMonth ? period : period.slice(5))) }
}
