import { addDays, todayBd } from '../../../model/dates'
import type { DayPlan } from '../../../model/time/day-plan'
import { blocksOf, cameLast, openUntil } from '../../../model/time/judged-day'
import type { PunchDirection } from '../../../model/time/punch'
import type { CheckInWhere } from '../../../model/time/where'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { companyCalendar, plannedPerson } from '../calendar'
import { timeSettings } from '../settings'
import { type Attendance, Attendances, type Mark, stayOf } from './attendance-records'
import { minutesInto } from './judged-days'

/** Records that the caller comes, pauses, is back or leaves, now; says on which working day. */
export function punch(call: ChangeCall, direction: PunchDirection, where?: CheckInWhere) {
  const day = checkMayPunch(call, direction)
  const today = attendanceOn(call, call.me.id, day)
  const mark: Mark = { at: minutesInto(day, call.now), source: 'punch', where }
  if (direction === 'in' && !today) {
    call.records(Attendances).add({ personId: call.me.id, day, in: mark, breaks: [] })
    return day
  }
  if (!today) return refuse("You haven't checked in yet.")
  call.records(Attendances).save({ ...today, ...punched(today, direction, mark) })
  return day
}

/** What a punch changes on a day that has begun. */
function punched(day: Attendance, direction: PunchDirection, mark: Mark): Partial<Attendance> {
  const pause = day.breaks.at(-1)
  const isOnBreak = pause && !pause.to
  const endBreak = () => [...day.breaks.slice(0, -1), { from: (pause as { from: Mark }).from, to: mark }]
  if (direction === 'in')
    // whoever comes back after leaving was on a break
    return day.out
      ? { out: undefined, breaks: [...day.breaks, { from: day.out, to: mark }] }
      : refuse('You have checked in already.')
  if (day.out) return refuse('You have checked out already.')
  if (direction === 'out') return { out: mark, ...(isOnBreak && { breaks: endBreak() }) }
  if (direction === 'break')
    return isOnBreak ? refuse('Your break has started already.') : { breaks: [...day.breaks, { from: mark }] }
  return isOnBreak ? { breaks: endBreak() } : refuse("You aren't on a break.")
}

function checkMayPunch(call: ReadCall, direction: PunchDirection) {
  const person =
    everyone(call).byId.get(call.me.id) ?? refuse('Only people of the company check in.', 'forbidden')
  if (!timeSettings(call).attendanceOn) refuse("Your company doesn't record attendance.")
  const day = workdayNow(call, person.id, direction)
  const { pattern } = companyCalendar(call).plannedDay(plannedPerson(person), day)
  if (pattern?.tracking === 'off') refuse('No attendance is recorded for you.')
  return day
}

export const attendanceOn = (call: ReadCall, personId: string, day: string) =>
  call.records(Attendances).first({ personId, day })

/**
 * The working day that goes on for somebody now: one they checked in to and didn't leave, or left only just now and past
 * midnight, a night that runs on, a shift about to begin just after it, or simply today. Whoever forgot to check out
 * begins today by checking in.
 */
export function workdayNow(call: ReadCall, personId: string, direction?: PunchDirection) {
  const today = todayBd(call.now)
  const yesterday = addDays(today, -1)
  const lastNight = attendanceOn(call, personId, yesterday)
  const beginsAnew = direction === 'in' && lastNight && mayBeginNext(call, lastNight)
  if (lastNight && !beginsAnew && isOpen(call, lastNight)) return yesterday

  const hours = plannedHours(call, personId)
  const now = minutesInto(today, call.now)
  const next = hours(today)
  const end = Math.max(hours(yesterday)?.end ?? 0, lastNight?.out?.at ?? 0)
  const isNextSoon = Boolean(lastNight?.out && next && now >= next.start - EARLIEST)
  const goesOnFor = lastNight && !isNextSoon ? AFTER_A_NIGHT : 0
  if (end >= DAY && now + DAY < end + goesOnFor) return yesterday
  const tomorrow = hours(addDays(today, 1))
  const isNext = tomorrow && now >= tomorrow.start + DAY - EARLIEST && now >= (next?.end ?? 0)
  return isNext ? addDays(today, 1) : today
}

const DAY = 1440

/** Whoever comes back so soon after a night, or after a day that they left past midnight, still works on it. */
const AFTER_A_NIGHT = 240

/** How early somebody may be there for a shift. */
const EARLIEST = 120
/** Who is there so shortly before their hours came for those; earlier, a night may only just have ended. */
const DUE_SOON = 60
/** When people come who have no set hours, or a day off. */
const USUAL_START = 9 * 60
/** Whoever came so shortly before their next hours, such as for somebody else's night, is still there. */
const LONG_SHIFT = 10 * 60

/** Checked in and still going on: not forgotten, and the next day hasn't begun. */
export function isOpen(call: ReadCall, attendance: Rec<Attendance>) {
  const { personId, day, out } = attendance
  if (out) return false
  const now = minutesInto(day, call.now)
  const person = everyone(call).byId.get(personId)
  const next = person && companyCalendar(call).plannedDay(plannedPerson(person), addDays(day, 1))
  const stay = stayOf(attendance)
  if (now >= Math.max(openUntil(stay), USUAL_START + DAY - DUE_SOON)) return false
  if (now >= DAY && attendanceOn(call, personId, addDays(day, 1))) return false
  if (next?.state === 'off' || next?.state === 'holiday') return true
  const nextStart = (next && hoursOf(next)?.start) ?? USUAL_START
  return now < Math.max(nextStart + DAY - DUE_SOON, cameLast(stay) + LONG_SHIFT)
}

/** Whoever is due on the next day may be there for it, and in the morning anybody whose hours ended long ago. */
export function mayBeginNext(call: ReadCall, { personId, day }: Attendance) {
  const hours = plannedHours(call, personId)
  const due = hours(addDays(day, 1))?.start ?? Number.POSITIVE_INFINITY
  const morning = Math.max(USUAL_START + DAY - EARLIEST, (hours(day)?.end ?? 0) + AFTER_A_NIGHT)
  return minutesInto(day, call.now) >= Math.max(DAY, Math.min(due + DAY - EARLIEST, morning))
}

function plannedHours(call: ReadCall, personId: string) {
  const person = everyone(call).byId.get(personId)
  return (day: string) => person && hoursOf(companyCalendar(call).plannedDay(plannedPerson(person), day))
}

/** From the first to the last planned minute of a working day. */
export function hoursOf({ state, day }: DayPlan) {
  const blocks = state === 'work' && day ? blocksOf(day) : []
  const [first, last] = [blocks[0], blocks.at(-1)]
  return first && last && { start: first.from, end: last.to }
}
