import { addDays, monthEnd, todayBd, weekStart } from '../../../model/dates'
import type { AttendanceMonth, AttendanceMonthRow, MonthTotals } from '../../../model/time/attendance'
import { overtimeOf } from '../../../model/time/judged-day'
import { daysOf } from '../../../model/time/leave'
import { weeklyMinutes, weekStartOf } from '../../../model/time/pattern-arithmetic'
import type { ReadCall } from '../../kernel/call'
import { companyCalendar } from '../calendar'
import { timeSettings } from '../settings'
import { dayJudge, type PersonsDay } from './judged-days'
import { attendees } from './register'

type Day = PersonsDay & { day: string }

/** The month as pay counts it, for the people whose attendance the caller sees. */
export function monthSheet(call: ReadCall, month: string): AttendanceMonth {
  const first = `${month}-01`
  const days = daysOf(first, monthEnd(first))
  const last = days.at(-1) as string
  const { weeklyOff, latesPerDay, overtimeOn } = timeSettings(call)
  const firstWeekday = weekStartOf(weeklyOff)
  // a week's hours belong to the month in which it ends
  const begins = weekStart(first, firstWeekday)
  const judge = dayJudge(call, begins, last)
  const today = todayBd(call.now)

  const rows = attendees(call).map((person): AttendanceMonthRow => {
    const all = daysOf(begins, last).map(day => ({ ...judge(person, day), day }))
    const ofMonth = all.filter(({ day }) => day >= first)
    const weeks = daysOf(begins, last)
      .filter(
        day => weekStart(day, firstWeekday) === day && addDays(day, 6) <= last && addDays(day, 6) < today,
      )
      .map(start => all.filter(({ day }) => day >= start && day <= addDays(start, 6)))
    return {
      personId: person.id,
      name: person.name,
      team: person.team,
      days: ofMonth.map(({ status }) => status),
      basis: ofMonth.map(({ basis }) => basis),
      totals: monthTotals({
        days: ofMonth.filter(({ day }) => day <= today),
        weeks,
        latesPerDay,
        overtimeOn,
        weeklyOff,
      }),
    }
  })
  const closed = companyCalendar(call).holidays.filter(({ day }) => day >= first && day <= last)
  return { days, holidays: Object.fromEntries(closed.map(({ day, name }) => [day, name])), rows }
}

interface Month {
  days: Day[]
  weeks: Day[][]
  latesPerDay: number
  overtimeOn: boolean
  weeklyOff: number[]
}

function monthTotals({ days, weeks, latesPerDay, overtimeOn, weeklyOff }: Month): MonthTotals {
  const count = (...statuses: string[]) => days.filter(({ status }) => statuses.includes(status)).length
  const late = days.filter(
    ({ status, lateMin }) => status === 'late' || (status === 'half_leave' && lateMin),
  ).length
  const unpaid = sumOf(days, day => day.unpaidLeave)
  const lostDays = sumOf(days, day => day.absent) + sumOf(weeks, week => daysShort(week, weeklyOff))
  return {
    present: count('present', 'late'),
    late,
    half: count('half'),
    absent: count('absent'),
    leave: sumOf(days, day => day.paidLeave),
    unpaid,
    overtimeMin: overtimeOn ? sumOf(days, day => overtimeOf(day, day.plan)) + sumOf(weeks, weekOvertime) : 0,
    deductDays: toHundredths(lostDays + unpaid + (latesPerDay ? Math.floor(late / latesPerDay) : 0)),
  }
}

/** The hours past a week's own, where the pattern counts them by the week. */
function weekOvertime(week: Day[]) {
  const { worked, expected, pattern } = hoursOf(week)
  return pattern?.overtime === 'week' ? Math.max(0, worked - expected) : 0
}

/** The share of a short week in days, where the pattern says that it costs pay. */
function daysShort(week: Day[], weeklyOff: number[]) {
  const { worked, expected, pattern } = hoursOf(week)
  const short = expected - worked
  const isCounted = week.some(({ status }) => status === 'flex' || status === 'present')
  if (pattern?.shortCostsPay !== 'prorata' || !isCounted || short <= pattern.weekGraceMin) return 0
  if (week.at(-1)?.plan.state === 'work') return 0
  return short / (weeklyMinutes(pattern) / (7 - weeklyOff.length))
}

function hoursOf(week: Day[]) {
  const whole = week.filter(({ missedOut }) => !missedOut)
  return {
    worked: sumOf(whole, day => day.workedMin),
    expected: sumOf(whole, day => day.expectedMin),
    pattern: week.find(({ plan }) => plan.pattern)?.plan.pattern,
  }
}

const sumOf = <T>(list: T[], amount: (each: T) => number) => list.reduce((sum, each) => sum + amount(each), 0)
const toHundredths = (days: number) => Math.round(days * 100) / 100
