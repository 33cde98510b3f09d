import { addDays, daysOf, weekdayOf, weekStart } from '../dates'
import { weekStartOf } from './pattern-arithmetic'
import type { TimeSettings } from './settings'

export type WorkWeeks = Pick<TimeSettings, 'weeklyOff' | 'formerWeeks'>

/** The weekdays closed in the week of a day: a changed work week leaves what was worked and taken before as it was. */
const closedWeekdaysOn = ({ weeklyOff, formerWeeks = [] }: WorkWeeks, day: string) =>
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

/** The days of the company's week around one: fewer than seven where a change of the work week cuts one short. */
export function companyWeek(weeks: WorkWeeks, day: string) {
  const start = companyWeekStart(weeks, day)
  return daysOf(start, addDays(start, 6)).filter(each => companyWeekStart(weeks, each) === start)
}

/** How many open days share the hours owed by the week around a day; a week cut short owes only the part it has. */
export function sharingDays(weeks: WorkWeeks, day: string) {
  const week = companyWeek(weeks, day)
  const open = week.filter(each => !isClosedWeekday(weeks, each)).length
  const usual = 7 - closedWeekdaysOn(weeks, week[0] ?? day).length
  return week.length < 7 ? Math.max(open, usual) : open
}
