/*
 * Builds the attendance sheet of a month: for each person the status of every day, and totals as
 * pay counts them. The days shown come from a judge, while the totals come from a counter that
 * also yields whole weeks, since a week can fall short although each of its days looks fine.
 * Deducted days are put together from three sources: what the days cost, what the weeks lack, and
 * what repeated lateness costs. They are rounded once, at the very end. The two exported helpers
 * for costs and lates keep one meaning of both for other callers.
 */
import { daysOf, monthEnd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import { PAGE_LENGTH } from '../../../model/page'
import { remembered } from '../../../model/remembered'
import type {
  AttendanceMonth,
  AttendanceMonthRow,
  MonthPart,
  MonthTotals,
} from '../../../model/time/attendance'
import { isAsked } from '../../../model/time/hours'
import { shortWeekCostsPay } from '../../../model/time/work-pattern'
import type { ReadCall } from '../../kernel/call'
import { teamOrDepartment } from '../../people'
import { companyCalendar } from '../calendar'
import { type CountedDay, type CountedWeek, dayCounter, paidMin } from '../hours/counted-days'
import { pastRules } from '../past-rules'
import { dayJudge } from './judged-days'
import { attendees } from './register'
import { rosterOf } from './roster'

/** The month as pay counts it, for the people whose attendance the caller sees. */
export function monthSheet(call: ReadCall, month: string, part: '' | MonthPart): AttendanceMonth {
  const first = `${month}-01`
  const last = monthEnd(first)
  const days = daysOf(first, last)
  // A part is filtered and paged from the roster; without one, all attendees are listed and there
  // is no next page.
  const { people, next } = part
    ? partOf(rosterOf(call, first, last), part)
    : { people: attendees(call, first, last), next: undefined }
  // Limits both the judge and the counter to the people on the page. Undefined leaves them
  // unrestricted.
  const personId = part ? { in: people.map(({ id }) => id) } : undefined
  const judge = dayJudge(call, first, last, personId)
  const count = dayCounter(call, first, last, personId && { personId })
  const toDeduct = deductCounter(call)

  const rows = people.map((person): AttendanceMonthRow => {
    const all = days.map(day => judge(person, day))
    const counted = count(person)
    return {
      personId: person.id,
      name: person.name,
      team: teamOrDepartment(call, person),
      days: all.map(({ status }) => status),
      basis: all.map(({ basis }) => basis),
      totals: { ...monthTotals(counted.days), deductDays: toDeduct(counted) },
    }
  })
  // Optional holidays don't close the company, so they aren't listed.
  const closed = companyCalendar(call).holidays.filter(
    ({ day, kind }) => kind !== 'optional' && day >= first && day <= last,
  )
  return {
    days,
    holidays: Object.fromEntries(closed.map(({ day, name }) => [day, name])),
    latesPerDay: pastRules(call).latesPerDay(month),
    rows,
    next,
  }
}

function partOf(roster: ReturnType<typeof rosterOf>, { after, limit = PAGE_LENGTH, ...asked }: MonthPart) {
  const isShown = isAsked(asked)
  const people = roster.filter(({ row }) => isShown(row)).map(({ person }) => person)
  // The cursor is the number of people already shown, counted after filtering. With after '50' and
  // a limit of 25 it takes 50 to 74 and answers '75' only if somebody is left.
  const end = Number(after ?? 0) + limit
  return { people: people.slice(end - limit, end), next: end < people.length ? String(end) : undefined }
}

function monthTotals(days: CountedDay[]): Omit<MonthTotals, 'deductDays'> {
  const count = (...statuses: string[]) => days.filter(({ status }) => statuses.includes(status)).length
  // Lates after half a day of leave count under late but not under present, so late can exceed
  // what present contains.
  return {
    present: count('present', 'late'),
    late: latesIn(days),
    half: count('half'),
    absent: count('absent'),
    leave: sumOf(days, day => day.paidLeave),
    unpaid: sumOf(days, day => day.unpaidLeave),
    overtimeMin: sumOf(days, day => day.overtimeMin),
  }
}

const latesIn = (days: CountedDay[]) => days.filter(isCountedLate).length

/** A late that pay counts: one that cost a part of the day has cost that part. */
export const isCountedLate = ({ status, lateMin, absent }: CountedDay) =>
  status === 'late' || (status === 'half_leave' && lateMin > 0 && !absent)

/** Counts the days' pay that somebody's days and whole weeks cost them. */
function deductCounter(call: ReadCall) {
  const add = deductAdder(call)
  return ({ days, weeks }: { days: CountedDay[]; weeks: CountedWeek[] }) =>
    add({ cost: sumOf(days, costOf), short: sumOf(weeks, daysShort), lates: days.filter(isCountedLate) })
}

/** Adds what days cost by themselves, what their weeks were short of, and what being late often costs. */
export function deductAdder(call: ReadCall) {
  const { latesPerDay } = pastRules(call)
  const monthOf = remembered((day: string) => day.slice(0, 7))
  // Lates are counted month by month, as each month has its own rule and leftovers aren't carried
  // over: at three per day, two in March and two in April cost nothing.
  const forLates = (lates: { day: string }[]) =>
    sumOf([...groupBy(lates, ({ day }) => monthOf(day))], ([month, ofMonth]) => {
      const perDay = latesPerDay(month)
      // A rule of zero means that lateness costs nothing, and it must not reach the division. Five
      // lates at three per day cost 1.
      return perDay ? Math.floor(ofMonth.length / perDay) : 0
    })
  return ({ cost, short, lates }: { cost: number; short: number; lates: { day: string }[] }) =>
    toHundredths(cost + short + (lates.length && forLates(lates)))
}

export const costOf = ({ absent, unpaidLeave, docked }: CountedDay) => absent + unpaidLeave + docked

/** What a week's free hours are short of, in days, where the pattern says that it costs pay; absences have cost theirs. */
export function daysShort({ days }: CountedWeek) {
  const owed = days.filter(
    ({ plan: { pattern }, missedOut }) => pattern && shortWeekCostsPay(pattern) && !missedOut,
  )
  const short = sumOf(owed, day => day.expectedMin - paidMin(day))
  // Grace is a threshold, not an allowance: at 60 minutes of grace, 60 short cost nothing and 90
  // cost all 90. It also returns early for a week without such days, before the maximum of an
  // empty list is taken.
  if (short <= (owed.at(-1)?.plan.pattern?.weekGraceMin ?? 0)) return 0
  const wholeDay = Math.max(...owed.map(({ agreedMin }) => agreedMin))
  // Takes off absences that the days have charged already. With six days of 200 minutes and one
  // missed, 200 / 200 - 1 leaves 0.
  return Math.max(0, short / wholeDay - sumOf(owed, ({ absent }) => absent))
}

/**
 * Rounding only the final sum lets three weeks of a third each come to 1 and not 0.99.
 */
const toHundredths = (days: number) => Math.round(days * 100) / 100
