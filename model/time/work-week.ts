import { weekdayOf, weekStart } from '../dates'
import { weekStartOf } from './pattern-arithmetic'
import type { TimeSettings } from './settings'

export type WorkWeeks = Pick<TimeSettings, 'weeklyOff' | 'formerWeeks'>

/** The weekdays closed in the week of a day: a changed work week leaves what was worked and taken before as it was. */
export const closedWeekdaysOn = ({ weeklyOff, formerWeeks = [] }: WorkWeeks, day: string) =>
  formerWeeks.find(({ to }) => day <= to)?.weeklyOff ?? weeklyOff

export const isClosedWeekday = (weeks: WorkWeeks, day: string) =>
  closedWeekdaysOn(weeks, day).includes(weekdayOf(day))

/** The first day of the company's week around a day. A week that had begun before a change ends as it began. */
export function companyWeekStart(weeks: WorkWeeks, day: string): string {
  const start = weekStart(day, weekStartOf(closedWeekdaysOn(weeks, day)))
  const earlier = weeks.formerWeeks?.filter(({ to }) => to < day) ?? []
  const last = earlier.at(-1)
  return last && start <= last.to
    ? companyWeekStart({ weeklyOff: last.weeklyOff, formerWeeks: earlier.slice(0, -1) }, day)
    : start
}
