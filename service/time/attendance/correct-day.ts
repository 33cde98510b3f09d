import { addDays, shortDay, todayBd } from '../../../model/dates'
import { minutesOfTime } from '../../../model/time/pattern-arithmetic'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { companyCalendar, plannedPerson } from '../calendar'
import { type Attendance, AttendanceChanges, Attendances, type Mark, timeOf } from './attendance-records'
import { minutesInto } from './judged-days'
import { attendanceOn, hoursOf } from './punch'

interface DayTimes {
  personId: string
  day: string
  /** "09:00" or empty */
  in: string
  out: string
}

/** Corrects somebody else's day, of which they hear. */
export function correctDay(call: ChangeCall, times: DayTimes, why: string) {
  const { personId, day } = times
  const before = attendanceOn(call, personId, day)
  const now = setDayTimes(call, times, 'manual', why)
  notify(call, {
    to: personId,
    kind: 'time',
    event: 'day.corrected',
    text: `${call.me.name} corrected your ${shortDay(day, true)}: ${changeText({ before, now, why })}`,
    link: 'time.attendance',
  })
}

/** Sets a day's times by hand. Breaks within them stay; a check-out before the check-in is the next morning's. */
export function setDayTimes(call: ChangeCall, times: DayTimes, source: Mark['source'], why: string) {
  const { personId, day } = times
  const before = attendanceOn(call, personId, day)
  let now: Rec<Attendance> | undefined
  if (times.in || times.out) {
    const after = withTimes(call, times, source, before)
    checkPast(call, after)
    const attendances = call.records(Attendances)
    now = before ? attendances.save({ ...before, ...after }) : attendances.add(after)
  } else if (before) call.records(Attendances).remove(before.id)
  noteChange(call, { personId, day, before, now, why })
  return now
}

/** Whoever corrects one time leaves the other as they saw it, which may have been corrected since. */
export function checkStillSo(
  call: ReadCall,
  personId: string,
  day: string,
  seen: { in: string; out: string },
) {
  const now = attendanceOn(call, personId, day)
  if (timeOf(now?.in) !== seen.in || timeOf(now?.out) !== seen.out)
    refuse(`The times of ${shortDay(day)} changed meanwhile: ${timesText(now)}. Look at them once more.`)
}

interface ChangedDay {
  personId: string
  day: string
  before?: Attendance | undefined
  now?: Attendance | undefined
  why: string
}

/** Leaves a line for whoever asks later what happened to a day. */
export function noteChange(call: ChangeCall, { personId, day, ...change }: ChangedDay) {
  const text = changeText(change)
  call.records(AttendanceChanges).add({ personId, day, at: call.now.toISOString(), by: call.me.id, text })
}

const changeText = ({ before, now, why }: Pick<ChangedDay, 'before' | 'now' | 'why'>) =>
  `${timesText(now)} (before: ${timesText(before)}). ${why}`.trim()

export function withTimes(
  call: ReadCall,
  times: DayTimes,
  source: Mark['source'],
  before?: Attendance,
): Attendance {
  const { personId, day } = times
  if (!times.in) return refuse(`${shortDay(day)} has no check-in. Give the time they came in as well.`)
  const isSame = (mark: Mark | undefined, time: string) => mark && timeOf(mark) === time
  const came = isSame(before?.in, times.in)
    ? (before as Attendance).in.at
    : nearStart(call, times, minutesOfTime(times.in))
  // the same minute twice is a machine that was touched once
  const left = times.out && times.out !== times.in ? minutesOfTime(times.out) : undefined
  const out = left === undefined ? undefined : left + Math.ceil((came - left) / 1440) * 1440
  const breaks = (before?.breaks ?? []).filter(
    ({ from, to }) => from.at >= came && (to?.at ?? from.at) <= (out ?? Number.POSITIVE_INFINITY),
  )
  return {
    personId,
    day,
    // where they were stays known for a time that stays
    in: isSame(before?.in, times.in) ? (before as Attendance).in : { at: came, source },
    out: out === undefined ? undefined : isSame(before?.out, times.out) ? before?.out : { at: out, source },
    breaks: out === undefined ? breaks : breaks.filter(({ to }) => to),
  }
}

/** A time on the clock lies where it is nearest to the shift: 00:10 of a night that begins at 22:00 is past midnight. */
function nearStart(call: ReadCall, { personId, day }: DayTimes, time: number) {
  const person = everyone(call).byId.get(personId)
  const { start = time } =
    (person && hoursOf(companyCalendar(call).plannedDay(plannedPerson(person), day))) ?? {}
  return time + Math.round((start - time) / 1440) * 1440
}

export function checkPast(call: ChangeCall, { day, in: came, out }: Attendance) {
  if (day > addDays(todayBd(call.now), 1) || (out ?? came).at > minutesInto(day, call.now))
    refuse("These times haven't come yet.")
}

export const dayHistory = (call: ReadCall, personId: string, day: string) =>
  call
    .records(AttendanceChanges)
    .find({ personId, day }, { down: true })
    .map(({ at, by, text }) => ({ at, by: everyone(call).nameOf(by), text }))

function timesText(attendance?: Attendance) {
  if (!attendance) return 'not in'
  return `${timeOf(attendance.in)} to ${timeOf(attendance.out) || 'no check-out'}`
}
