import { personOn } from '../../../model/people/person'
import type { AttendanceDay } from '../../../model/time/attendance'
import { usualHours } from '../../../model/time/pattern-arithmetic'
import type { ReadCall } from '../../kernel/call'
import { reachOf } from '../../people'
import { staffDuring } from '../calendar'
import { timeOf } from './attendance-records'
import { dayJudge, type PersonsDay } from './judged-days'

/**
 * Of those here in a period, whose attendance the caller sees: their own and that of whom they answer for.
 * Each is what they were when it ended.
 */
export function attendees(call: ReadCall, from: string, to = from) {
  const reach = reachOf(call, 'time')
  const reached = reach && new Set(reach.in)
  return staffDuring(call, from, to)
    .filter(({ id }) => !reached || reached.has(id))
    .map(person => personOn(person, to))
}

export function dayRegister(call: ReadCall, day: string): AttendanceDay[] {
  const judge = dayJudge(call, day, day, reachOf(call, 'time'))
  return attendees(call, day)
    .map(person => ({ person, judged: judge(person, day) }))
    .filter(({ judged: { plan } }) => plan.state !== 'pre' && plan.state !== 'post')
    .map(({ person, judged }) => ({
      personId: person.id,
      name: person.name,
      team: person.team,
      title: person.jobTitle,
      shift: hoursText(judged),
      leave: leaveText(judged),
      status: judged.status,
      basis: judged.basis,
      in: timeOf(judged.attendance?.in),
      out: timeOf(judged.attendance?.out),
      lateMin: judged.lateMin,
      workedMin: judged.workedMin,
    }))
}

export function hoursText({ plan }: PersonsDay) {
  const hours =
    plan.state === 'work' && plan.pattern && usualHours({ ...plan.pattern, days: plan.day ? [plan.day] : [] })
  return hours ? `${hours.start}–${hours.end}` : ''
}

export const leaveText = ({ leave }: PersonsDay) =>
  leave
    .map(({ type, half }) =>
      half === 'none' ? type.name : `${type.name}, ${half === 'first' ? 'morning' : 'afternoon'}`,
    )
    .join('; ')
