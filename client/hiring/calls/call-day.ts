/*
 * Turns a date string into a heading, comparing it as text with today and the day after.
 */
import { addDays, dayMonthShort, todayBd, WEEKDAY_NAMES, weekdayOf } from '../../../model/dates'

/** "Today", "Tomorrow", else "Tuesday 5 Mar" */
export function callDayLabel(day: string, today = todayBd()) {
  if (day === today) return 'Today'
  if (day === addDays(today, 1)) return 'Tomorrow'
  return `${WEEKDAY_NAMES[weekdayOf(day)]} ${dayMonthShort(day)}`
}
