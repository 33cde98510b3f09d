import { todayBd } from '../../../model/dates'
import { dayPlanner } from '../../../model/time/day-plan'
import { judgeDay } from '../../../model/time/judged-day'
import type { ReadCall } from '../../kernel/call'
import { dayJudge } from '../attendance/judged-days'
import { companyCalendar, plannedPerson, staffDuring } from '../calendar'
import { approvedLeave } from '../leave/leave-records'
import { Holidays } from './holiday-records'

/** How many people are absent on a holiday that has come, if it is none: they didn't come on it, or ask for leave. */
export function absentWithout(call: ReadCall, id: string) {
  const { day } = call.records(Holidays).need(id)
  if (day > todayBd(call.now)) return { absent: 0 }
  const { holidays, ...calendar } = companyCalendar(call)
  const { plannedDay } = dayPlanner({ ...calendar, holidays: holidays.filter(holiday => holiday.id !== id) })
  const judge = dayJudge(call, day, day)
  const away = new Set(approvedLeave(call, day, day).map(({ personId }) => personId))
  // as the day ends: whoever is at home today hardly comes any more
  const now = Number.POSITIVE_INFINITY
  const missed = staffDuring(call, day, day).filter(person => {
    const { status, attendance, counts, wasPaused } = judge(person, day)
    if (status !== 'holiday' || attendance || away.has(person.id)) return false
    const plan = plannedDay(plannedPerson(person), day)
    return judgeDay({ plan, now, counts, wasPaused }).status === 'absent'
  })
  return { absent: missed.length }
}
