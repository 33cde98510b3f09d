import { daysOf, monthEnd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { AttendanceMonth, AttendanceMonthRow, MonthTotals } from '../../../model/time/attendance'
import { weeklyMinutes } from '../../../model/time/pattern-arithmetic'
import type { ReadCall } from '../../kernel/call'
import { companyCalendar } from '../calendar'
import { type CountedDay, type CountedWeek, dayCounter } from '../hours/counted-days'
import { timeSettings } from '../settings'
import { dayJudge } from './judged-days'
import { attendees } from './register'

/** The month as pay counts it, for the people whose attendance the caller sees. */
export function monthSheet(call: ReadCall, month: string): AttendanceMonth {
  const first = `${month}-01`
  const last = monthEnd(first)
  const days = daysOf(first, last)
  const { weeklyOff, latesPerDay } = timeSettings(call)
  const judge = dayJudge(call, first, last)
  const count = dayCounter(call, first, last)

  const rows = attendees(call).map((person): AttendanceMonthRow => {
    const all = days.map(day => judge(person, day))
    return {
      personId: person.id,
      name: person.name,
      team: person.team,
      days: all.map(({ status }) => status),
      basis: all.map(({ basis }) => basis),
      totals: monthTotals({ ...count(person), latesPerDay, openDays: 7 - weeklyOff.length }),
    }
  })
  const closed = companyCalendar(call).holidays.filter(({ day }) => day >= first && day <= last)
  return { days, holidays: Object.fromEntries(closed.map(({ day, name }) => [day, name])), rows }
}

interface Month {
  days: CountedDay[]
  weeks: CountedWeek[]
  latesPerDay: number
  /** a week */
  openDays: number
}

function monthTotals({ days, weeks, latesPerDay, openDays }: Month): MonthTotals {
  const count = (...statuses: string[]) => days.filter(({ status }) => statuses.includes(status)).length
  const late = days.filter(
    ({ status, lateMin }) => status === 'late' || (status === 'half_leave' && lateMin),
  ).length
  const unpaid = sumOf(days, day => day.unpaidLeave)
  const lost = sumOf(days, day => day.absent) + sumOf(weeks, week => daysShort(week, openDays))
  return {
    present: count('present', 'late'),
    late,
    half: count('half'),
    absent: count('absent'),
    leave: sumOf(days, day => day.paidLeave),
    unpaid,
    overtimeMin: sumOf(days, day => day.overtimeMin),
    deductDays: toHundredths(lost + unpaid + (latesPerDay ? Math.floor(late / latesPerDay) : 0)),
  }
}

/** What a week of free hours is short of, in days, where the pattern says that it costs pay. */
function daysShort({ worked, expected, pattern, days }: CountedWeek, openDays: number) {
  const short = expected - worked
  const isFree = days.some(({ plan }) => plan.state === 'free')
  if (!isFree || pattern?.shortCostsPay !== 'prorata' || short <= pattern.weekGraceMin) return 0
  return short / (weeklyMinutes(pattern) / openDays)
}

const toHundredths = (days: number) => Math.round(days * 100) / 100
