/*
 * Collects the ids of staff whom today's plan puts at work and who have no approved leave for the
 * whole day. Attendance isn't looked at, so somebody who didn't come still counts.
 */
import { todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { companyCalendar, plannedPerson, staff } from '../calendar'
import { Leaves } from '../leave/leave-records'
import { planCell } from './plan-cell'

const AT_WORK = ['work', 'split', 'flexday', 'flex', 'output']

/** Ids of the people whom today finds at work, as planned. */
export function workingToday(call: ReadCall) {
  const today = todayBd(call.now)
  const calendar = companyCalendar(call)
  // Leave for half a day doesn't make somebody away, as they work the other half.
  const away = new Set(
    call
      .records(Leaves)
      .find({ status: 'approved', start: { to: today }, end: { from: today } })
      .flatMap(({ personId, half }) => (half === 'none' ? [personId] : [])),
  )
  const isPlanned = (person: Parameters<typeof plannedPerson>[0]) =>
    AT_WORK.includes(planCell(calendar.plannedDay(plannedPerson(person), today), today, calendar.weeklyOff).k)
  return new Set(
    staff(call).flatMap(person => (!away.has(person.id) && isPlanned(person) ? [person.id] : [])),
  )
}
