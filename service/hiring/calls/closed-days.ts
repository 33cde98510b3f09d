import { addDays, todayBd } from '../../../model/dates'
import { type ClosedDay, DAYS_AHEAD } from '../../../model/hiring/call-methods'
import { isOpen } from '../../../model/time/leave'
import type { ReadCall } from '../../kernel/call'
import { companyCalendar } from '../../time'

/** The days on which nobody is there for a call, among those that one can be booked on. */
export function closedDays(call: ReadCall): ClosedDay[] {
  const calendar = companyCalendar(call)
  const today = todayBd(call.now)
  return Array.from({ length: DAYS_AHEAD }, (_, at) => addDays(today, at))
    .filter(day => !isOpen(day, calendar))
    .map(day => ({ day, holiday: calendar.holidays.find(one => one.day === day)?.name ?? '' }))
}
