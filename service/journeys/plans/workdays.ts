import { addDays } from '../../../model/dates'
import { isOpen } from '../../../model/time/leave'
import type { ReadCall } from '../../kernel/call'
import { companyCalendar } from '../../time'

export type IsWorkday = (day: string) => boolean

/** By the company's week and holidays. */
export function companyWorkdays(call: ReadCall): IsWorkday {
  const calendar = companyCalendar(call)
  return day => isOpen(day, calendar)
}

/** No holidays last as long: a company that closed every weekday would have no day to find. */
const LONGEST_CLOSURE = 60
const MOST = 400

/** So many working days after a day, or before it. */
export function workdayFrom(from: string, days: number, isWorkday: IsWorkday) {
  let day = from
  let closed = 0
  for (let left = Math.abs(days); left > 0; ) {
    day = addDays(day, Math.sign(days))
    closed = isWorkday(day) ? 0 : closed + 1
    if (!closed || closed > LONGEST_CLOSURE) left--
  }
  return day
}

/** Working days after a day, up to another one. */
export function workdaysBetween(from: string, to: string, isWorkday: IsWorkday) {
  let count = 0
  for (let day = addDays(from, 1); day <= to && count < MOST; day = addDays(day, 1))
    if (isWorkday(day)) count++
  return count
}
