/*
 * Puts together what the caller sees of their own working day: planned hours, punches, breaks and
 * the judged minutes. The day comes from `workdayNow`, so after midnight it may still be
 * yesterday. Older days without a check-out are looked up separately and attached as `stale`.
 */
import { addDays, DHAKA_OFFSET, dayNumber } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import { allowanceOf } from '../../../model/time/judged-day'
import { usualHours } from '../../../model/time/pattern-arithmetic'
import type { OpenDay, PunchState } from '../../../model/time/punch'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { Patterns } from '../patterns/pattern-records'
import { timeSettings } from '../settings'
import { type Attendance, Attendances, Fixes, timeOf } from './attendance-records'
import { dayJudge } from './judged-days'
import { isOpen, mayBeginNext, workdayNow } from './punch'

/** How far back a forgotten check-out is still asked about. */
const DAYS_BACK = 31

/** The caller's working day as it stands; none for people who don't check in, or haven't begun yet. */
export function punchState(call: ReadCall, day = workdayNow(call, call.me.id)): PunchState | undefined {
  const person = everyone(call).byId.get(call.me.id)
  if (!person || !timeSettings(call).attendanceOn) return undefined
  // Days are ISO strings, so comparing them as text follows the calendar.
  if (day < person.startDate) return undefined
  const { plan, attendance, status, workedMin, lateMin } = dayJudge(call, day, day, person.id)(person, day)
  if (plan.pattern?.tracking === 'off') return undefined

  // The pattern is narrowed to the one planned day, so that start and end are those of this day
  // and not of the pattern's whole week.
  const hours = plan.pattern && usualHours({ ...plan.pattern, days: plan.day ? [plan.day] : [] })
  const pause = attendance?.breaks.at(-1)
  // Only the last break can be running: once it has a `to`, the caller is back.
  const running = pause && !pause.to ? pause.from : undefined
  return {
    shift: call.records(Patterns).get(plan.patternId ?? '')?.name ?? '',
    start: hours?.start ?? '',
    end: hours?.end ?? '',
    in: timeOf(attendance?.in),
    out: timeOf(attendance?.out),
    onBreak: Boolean(running),
    ...(running && { breakStartAt: momentOf(day, running.at), breakSince: timeOf(running) }),
    breakMin: minutesOnBreaks(attendance),
    breakAllow: allowanceOf(plan),
    workedMin,
    lateMin,
    status,
    ...(attendance && !attendance.out && mayBeginNext(call, attendance) && { mayBeginNext: true }),
    stale: forgottenDay(call, day),
  }
}

/** So many minutes after a day began in Dhaka. */
export const momentOf = (day: string, minutes: number) =>
  new Date((dayNumber(day) * 1440 + minutes) * 60_000 - DHAKA_OFFSET).toISOString()

/**
 * A break without an end counts as 0: one from 600 to 630 and one open since 800 give 30.
 */
const minutesOnBreaks = (attendance?: Attendance) =>
  sumOf(attendance?.breaks ?? [], ({ from, to }) => (to ? to.at - from.at : 0))

function forgottenDay(call: ReadCall, today: string): OpenDay | undefined {
  const personId = call.me.id
  // Newest first, and without a night shift that still goes on, which isn't forgotten. Three
  // forgotten days give the latest one and `more: 2`.
  const open = call
    .records(Attendances)
    .find(
      { personId, day: { from: addDays(today, -DAYS_BACK), to: addDays(today, -1) } },
      { by: 'day', down: true },
    )
    .filter(attendance => !attendance.out && !isOpen(call, attendance))
  const [latest] = open
  if (!latest) return undefined
  const { day } = latest
  return {
    day,
    in: timeOf(latest.in),
    more: open.length - 1,
    pending: call.records(Fixes).count({ personId, day, status: 'pending' }) > 0,
  }
}
