import { isWorked } from '../../../model/time/judged-day'
import type { LeaveSpan } from '../../../model/time/leave'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { Attendances, stayOf } from '../attendance/attendance-records'
import { minutesInto } from '../attendance/judged-days'
import { companyCalendar, plannedPerson } from '../calendar'

/** The days of leave on which somebody was at work all the same, for at least half of the hours that it takes. */
export function daysWorked(call: ReadCall, personId: string, { start, end, half }: LeaveSpan) {
  const person = everyone(call).byId.get(personId)
  const { plannedDay, agreedMinutes } = companyCalendar(call)
  return call
    .records(Attendances)
    .find({ personId, day: { from: start, to: end } }, { by: 'day' })
    .filter(attendance => {
      if (!person) return false
      const { day } = attendance
      const plan = plannedDay(plannedPerson(person), day)
      const [stay, now] = [stayOf(attendance), minutesInto(day, call.now)]
      return isWorked({ plan, stay, now, weekShare: agreedMinutes(plan, day) }, half)
    })
}
