import { daysOf } from '../../../model/dates'
import type { LeaveCalendarDay } from '../../../model/time/leave-request'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { visibleStaff } from '../schedule/visible-staff'
import { approvedLeave } from './leave-records'
import { leaveViews } from './leave-views'

/** In place of the kind of leave, for whoever may not see it. */
export const AWAY = 'Away'

/** Who is on approved leave each day, among the people whose schedule the caller sees. */
export function leaveCalendar(call: ReadCall, from: string, to: string): LeaveCalendarDay[] {
  const days = daysOf(from, to)
  if (days.length > 100) refuse('Ask for three months at most.')
  const visible = new Map(visibleStaff(call).map(({ person, isPeer }) => [person.id, isPeer]))
  const leave = approvedLeave(call, from, to)
    .filter(({ personId }) => visible.has(personId))
    .map(leaveViews(call))
    .filter(({ status }) => status === 'approved')
  return days.map(day => ({
    day,
    people: leave
      .filter(({ start, end }) => start <= day && day <= end)
      .map(({ personId, name, color, typeName, status }) => ({
        personId,
        name,
        status,
        // colleagues know that somebody is away, not why
        ...(visible.get(personId) ? { color: 'slate', type: AWAY } : { color, type: typeName }),
      })),
  }))
}
