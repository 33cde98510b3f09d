import { addDays, monthEnd, monthStart, weekdayOf, weekStart } from '../../../model/dates'

const SUNDAY = 0

/** A month in whole weeks from Sunday. */
export function daysOnCalendar(month: string) {
  const last = monthEnd(monthStart(`${month}-01`))
  return { from: weekStart(`${month}-01`, SUNDAY), to: addDays(last, 6 - weekdayOf(last)) }
}

/** What went out lately, and all that is planned. */
export const daysOnList = (today: string) => ({ from: addDays(today, -60), to: addDays(today, 400) })
