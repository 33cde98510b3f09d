/*
 * Lists the people whose attendance the caller may see, with their judged day, as full rows for a
 * register or as counts with a few names for an overview. `attendees` decides who is seen;
 * `judgedAttendees` adds the judgement and drops those whose plan says they aren't here on that
 * day. Both the register and the overview build on it, so they agree on whom they cover.
 */
import { groupBy } from '../../../model/group-by'
import { personOn } from '../../../model/people/person'
import type { AttendanceDay, DayOverview } from '../../../model/time/attendance'
import { usualHours } from '../../../model/time/pattern-arithmetic'
import type { ReadCall } from '../../kernel/call'
import { reachOf, teamOrDepartment } from '../../people'
import { staffDuring } from '../calendar'
import { timeOf } from './attendance-records'
import { dayJudge, type PersonsDay } from './judged-days'

/**
 * Of those here in a period, whose attendance the caller sees: their own and that of whom they answer for.
 * Each is what they were when it ended.
 */
export function attendees(call: ReadCall, from: string, to = from) {
  const reach = reachOf(call, 'time')
  // Without a reach nobody is filtered out; with one, only the ids in it remain.
  const reached = reach && new Set(reach.in)
  return staffDuring(call, from, to)
    .filter(({ id }) => !reached || reached.has(id))
    .map(person => personOn(person, to))
}

export const dayRegister = (call: ReadCall, day: string) => judgedAttendees(call, day).map(registerRow(call))

/** So many people are named; the others are counted. */
const NAMED = 4

export function dayOverview(call: ReadCall, day: string, others: boolean): DayOverview {
  // With `others` the caller is missing from the counts as well as from the names.
  const people = judgedAttendees(call, day).filter(({ person }) => !others || person.id !== call.me.id)
  const byStatus = groupBy(people, ({ judged }) => judged.status)
  // The longest delay comes first, so that the cut to `NAMED` keeps the worst: 5, 40 and 12
  // minutes become 40, 12, 5.
  const late = (byStatus.get('late') ?? []).toSorted(
    (one, other) => other.judged.lateMin - one.judged.lateMin,
  )
  const away = people.filter(({ judged: { status } }) => status === 'leave' || status === 'half_leave')
  return {
    counts: Object.fromEntries([...byStatus].map(([status, { length }]) => [status, length])),
    away: away.slice(0, NAMED).map(registerRow(call)),
    late: late.slice(0, NAMED).map(registerRow(call)),
  }
}

function judgedAttendees(call: ReadCall, day: string) {
  const judge = dayJudge(call, day, day, reachOf(call, 'time'))
  return attendees(call, day)
    .map(person => ({ person, judged: judge(person, day) }))
    .filter(({ judged: { plan } }) => plan.state !== 'pre' && plan.state !== 'post')
}

const registerRow =
  (call: ReadCall) =>
  ({ person, judged }: ReturnType<typeof judgedAttendees>[number]): AttendanceDay => ({
    personId: person.id,
    name: person.name,
    team: teamOrDepartment(call, person),
    title: person.jobTitle,
    shift: hoursText(judged),
    leave: leaveText(judged),
    status: judged.status,
    basis: judged.basis,
    in: timeOf(judged.attendance?.in),
    out: timeOf(judged.attendance?.out),
    lateMin: judged.lateMin,
    workedMin: judged.workedMin,
  })

export function hoursText({ plan }: PersonsDay) {
  // Narrowed to the planned day, so the text shows that day's hours; empty on days without work.
  const hours =
    plan.state === 'work' && plan.pattern && usualHours({ ...plan.pattern, days: plan.day ? [plan.day] : [] })
  return hours ? `${hours.start}–${hours.end}` : ''
}

/**
 * A half day names its part, as in "Casual, morning"; several leaves are joined by semicolons.
 */
export const leaveText = ({ leave }: PersonsDay) =>
  leave
    .map(({ type, half }) =>
      half === 'none' ? type.name : `${type.name}, ${half === 'first' ? 'morning' : 'afternoon'}`,
    )
    .join('; ')
