/*
 * Works out what the schedule shows for a view and a date: the range of days, the date one step
 * forward or back, and a heading. The union of view ids is derived from the constant list, so a
 * new entry there widens the type too. Dates are text in the form YYYY-MM-DD and are cut by
 * position. The heading takes its range from the function that sets the days, so the two agree.
 */
import {
  addDays,
  dayMonthShort,
  MONTH_NAMES,
  monthAbbr,
  monthEnd,
  monthStart,
  monthYear,
  WEEKDAY_NAMES,
  weekdayOf,
  weekStart,
} from '../../../model/dates'

export const SCHEDULE_VIEWS = [
  { id: 'day', label: 'Day', key: 'd' },
  { id: 'week', label: 'Week', key: 'w' },
  { id: 'month', label: 'Month', key: 'm' },
  { id: 'person', label: 'Person', key: 'p' },
] as const
export type ScheduleView = (typeof SCHEDULE_VIEWS)[number]['id']

/** What the schedule shows. */
export interface ShownPeriod {
  view: ScheduleView
  date: string
  weekStart: number
  isPhone: boolean
  /** three months of a person */
  quarter: boolean
}

/** The days that a view of a date shows. */
export function periodOf({ view, date, weekStart: first, isPhone, quarter }: ShownPeriod) {
  const week = weekStart(date, first)
  // Both ends count, so adding six days makes a week of seven. A phone's day view covers the whole
  // week around the date.
  if (view === 'week' || (view === 'day' && isPhone)) return { from: week, to: addDays(week, 6) }
  if (view === 'day') return { from: date, to: date }
  // For a person's quarter, 2025-03-14 gives 2025-03-01 to 2025-05-31, as the end lies two months
  // on.
  return { from: monthStart(date), to: monthEnd(date, view === 'person' && quarter ? 2 : 0) }
}

/** The date one period on, or back. */
export function stepped({ view, date, quarter }: ShownPeriod, steps: 1 | -1) {
  if (view === 'day') return addDays(date, steps)
  if (view === 'week') return addDays(date, 7 * steps)
  // Landing on the first of a month avoids a day the target month lacks, as when stepping on from
  // 31 January.
  return monthStart(date, view === 'person' && quarter ? 3 * steps : steps)
}

export function periodTitle(period: ShownPeriod, today: string) {
  const { view, date, isPhone, quarter } = period
  const { from, to } = periodOf(period)
  const withYear = (text: string, day: string) =>
    day.slice(0, 4) === today.slice(0, 4) ? text : `${text} ${day.slice(0, 4)}`
  const month = (day: string) => (isPhone ? monthAbbr(day) : (MONTH_NAMES[Number(day.slice(5, 7)) - 1] ?? ''))
  const dayOfMonth = (day: string) => Number(day.slice(8))

  if (view === 'day') {
    const weekday = WEEKDAY_NAMES[weekdayOf(date)] ?? ''
    return withYear(`${isPhone ? weekday.slice(0, 3) : weekday} ${dayOfMonth(date)} ${month(date)}`, date)
  }
  // Across New Year the last day decides the year: seen in 2025, a week ending 2026-01-04 gets
  // 2026 added.
  if (view === 'week')
    return from.slice(0, 7) === to.slice(0, 7)
      ? withYear(`${dayOfMonth(from)} to ${dayOfMonth(to)} ${month(to)}`, from)
      : withYear(`${dayMonthShort(from)} to ${dayMonthShort(to)}`, to)
  if (view === 'person' && quarter) return `${monthAbbr(from)} to ${monthAbbr(to)} ${to.slice(0, 4)}`
  return isPhone ? `${monthAbbr(from)} ${from.slice(0, 4)}` : monthYear(from)
}
