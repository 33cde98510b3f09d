/*
 * Tells what came of people's days, as a short cell, as clocked times or as the full account of
 * one day. All three pass through one gate, which gives nothing for days after today or while
 * attendance is switched off, and they share one judge made for the whole period. The state in a
 * cell comes from attendanceIn, which reads any judged day and so also serves callers with a judge
 * of their own.
 */
import { todayBd } from '../../../model/dates'
import { overtimeOf } from '../../../model/time/judged-day'
import type { DayActual, DayAttendance, PersonDay, ScheduleCell } from '../../../model/time/schedule'
import type { ReadCall } from '../../kernel/call'
import { timeOf } from '../attendance/attendance-records'
import { dayJudge, type PersonsDay } from '../attendance/judged-days'
import type { Whose } from '../leave/leave-records'
import { pastRules } from '../past-rules'
import { timeSettings } from '../settings'
import type { SeenPerson } from './visible-staff'

type Person = SeenPerson['person']

/** What came of the days of a period, for people whom the viewer sees in full. */
export function attendanceFinder(call: ReadCall, from: string, to: string, whose?: Whose) {
  const { attendanceOn } = timeSettings(call)
  const { countsOvertime } = pastRules(call)
  const today = todayBd(call.now)
  const judge = dayJudge(call, from, to, whose)
  // Days are compared as text, which works because the year comes first, then month and day.
  const judged = (person: Person, day: string) =>
    attendanceOn && day <= today ? judge(person, day) : undefined

  return {
    cellOf(person: Person, day: string): Partial<ScheduleCell> | undefined {
      const found = judged(person, day)
      const att = found && attendanceIn(found)
      if (!att) return undefined
      // Minutes that are 0 or missing leave their key out, since spreading them adds nothing: a
      // punctual day of 480 minutes becomes { att: 'present', wm: 480 }.
      return {
        att,
        ...(found.lateMin && { lm: found.lateMin }),
        ...(found.workedMin && { wm: found.workedMin }),
      }
    },
    timesOf(person: Person, day: string): Omit<DayActual, 'r'> | undefined {
      const { attendance } = judged(person, day) ?? {}
      return (
        attendance && {
          seg: [[timeOf(attendance.in), timeOf(attendance.out)]],
          brk: attendance.breaks.map(({ from, to }) => [timeOf(from), timeOf(to)]),
        }
      )
    },
    actualOf(person: Person, day: string): PersonDay['actual'] {
      const found = judged(person, day)
      if (!found) return undefined
      const { attendance, status, lateMin, workedMin, deductedMin, deductWhy, plan } = found
      // The worked half speaks for the day, for instance as late; with neither attendance nor
      // absence it stays half_leave.
      return {
        status: status === 'half_leave' ? (workedHalf(found) ?? status) : status,
        in: timeOf(attendance?.in),
        out: timeOf(attendance?.out),
        lateMin,
        breaks: (attendance?.breaks ?? []).map(({ from, to }) => [timeOf(from), timeOf(to)]),
        workedMin,
        deductedMin,
        deductWhy,
        overtimeMin: countsOvertime(day) ? overtimeOf(found, plan) : 0,
        where: attendance?.in.where,
      }
    },
  }
}

/**
 * On an off day or a holiday only attendance counts, as worked_off. A status not named here gives
 * undefined, and the cell then tells of no attendance.
 */
export function attendanceIn(day: PersonsDay): DayAttendance | undefined {
  const { status, attendance } = day
  if (status === 'present' || status === 'late' || status === 'half') return status
  if (status === 'absent' || status === 'upcoming') return status
  if (status === 'half_leave') return workedHalf(day)
  return attendance && (status === 'off' || status === 'holiday') ? 'worked_off' : undefined
}

/** What came of the half that a day's leave left to work. */
function workedHalf({ attendance, lateMin, absent }: PersonsDay) {
  if (!attendance) return absent ? 'absent' : undefined
  return lateMin ? 'late' : 'present'
}
