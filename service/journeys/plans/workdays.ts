import { addDays } from '../../../model/dates'
import { isOpen, type Works } from '../../../model/time/leave'
import type { ReadCall } from '../../kernel/call'
import { approvedLeave, companyCalendar } from '../../time'

/** By the company's week and holidays. */
export function companyWorkdays(call: ReadCall): Works {
  const calendar = companyCalendar(call)
  return day => isOpen(day, calendar)
}

/** The days from one on that somebody is on leave: nothing of their plan is due then. */
export function leaveOf(call: ReadCall, person: string, since: string): Works {
  const away = approvedLeave(call, since, '9999', person)
  return day => away.some(({ start, end }) => start <= day && day <= end)
}

const MOST = 400

/** Working days after a day, up to another one. */
export function workingDaysBetween(from: string, to: string, isWorkday: Works) {
  let count = 0
  for (let day = addDays(from, 1); day <= to && count < MOST; day = addDays(day, 1))
    if (isWorkday(day)) count++
  return count
}
