import { daysOf, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import type { Person } from '../../../model/people/person'
import { overtimeOf } from '../../../model/time/judged-day'
import { overtimeBy } from '../../../model/time/work-pattern'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { dayJudge, type PersonsDay } from '../attendance/judged-days'
import { companyCalendar } from '../calendar'
import type { Whose } from '../leave/leave-records'
import { pastRules } from '../past-rules'

export interface CountedDay extends PersonsDay {
  day: string
  overtimeMin: number
}

/** Came for a set start, and for long enough to count as a day. */
export const cameOnClock = ({ attendance, status, basis }: CountedDay) =>
  Boolean(attendance) && basis === 'clock' && ['present', 'late', 'half', 'half_leave'].includes(status)

export const isLate = (day: CountedDay) => cameOnClock(day) && day.lateMin > 0

/**
 * Counts people's days of a period up to today. It begins with the whole first week, as a week's hours and overtime
 * belong to the day on which it ends. `until` leaves out later days, but not what they say about a week that is over.
 */
export function dayCounter(
  call: ReadCall,
  from: string,
  to: string,
  { personId, until = todayBd(call.now) }: { personId?: Whose; until?: string } = {},
) {
  const { countsOvertime } = pastRules(call)
  const countDay = singleDay(call)
  const { weekStart, weekOf } = companyCalendar(call)
  const begins = weekStart(from)
  const today = todayBd(call.now)
  const dates = daysOf(begins, to < until ? to : until)
  // also what comes after it says on which day its last week ends
  const judge = dayJudge(call, begins, weekOf(to).at(-1) ?? to, personId)
  const agreedIn = agreedWeek(call)

  return (person: Rec<Person>) => {
    const judgedOn = new Map(dates.map(day => [day, judge(person, day)]))
    const judgedDay = (day: string) => judgedOn.get(day) ?? judge(person, day)
    const days = [...judgedOn].flatMap(([day, judged]) => countDay(day, judged))
    const daysIn = groupBy(days, ({ day }) => weekStart(day))
    const weeks = [...daysIn]
      .map(([start, all]) => {
        const end = lastRecorded(weekOf(start), judgedDay)
        const week = all.filter(({ day }) => day <= end)
        return { start, end, days: week, ...hoursOf(week) }
      })
      .filter(({ end }) => end <= to && end < today)
    for (const { start, end } of weeks) {
      const week = daysIn.get(start) ?? []
      if (!week.some(({ day }) => countsOvertime(day))) continue
      for (const { last, overtime } of weeklyOvertime(week, end, () => agreedIn(start, judgedDay)))
        if (countsOvertime(last.day)) last.overtimeMin += overtime
    }
    return { days: days.filter(({ day }) => day >= from), weeks: weeks.filter(({ end }) => from <= end) }
  }
}

/**
 * What was worked above a week's hours, with the day on which it ended. What was entered by hand for a pause that ended it
 * belongs to its own day: it may lie in the next month, and the one before may be paid by then.
 */
function weeklyOvertime(week: CountedDay[], end: string, agreed: () => number) {
  const byWeek = week.filter(day => isCountedByWeek(day) && !day.missedOut)
  const ends = week.filter(({ day }, place) => day > end || (week[place + 1]?.day ?? '9999') > end)
  let known = 0
  return ends.map(last => {
    const worked = sumOf(byWeek, day => (day.day <= last.day ? paidMin(day) : 0))
    const before = known
    if (worked) known = Math.max(0, Math.round(worked - agreed()))
    return { last, overtime: known - before }
  })
}

/** Counts a day by itself, or not at all. */
export function singleDay(call: ReadCall) {
  const { countsOvertime } = pastRules(call)
  return (day: string, judged: PersonsDay): CountedDay[] => {
    // leave is taken and paid for, or not, also where nobody records who comes
    if (!judged.counts)
      return judged.leave.length
        ? [{ ...judged, day, attendance: undefined, workedMin: 0, overtimeMin: 0 }]
        : []
    return [{ day, overtimeMin: countsOvertime(day) ? overtimeOf(judged, judged.plan) : 0, ...judged }]
  }
}

/** What was docked from a day's pay isn't taken from its week once more. */
export const paidMin = ({ workedMin, docked, plan }: PersonsDay) => workedMin + docked * plan.minutes

/**
 * The hours agreed for a whole week, which overtime begins above. Only its holidays and leave make them less: not that
 * somebody joined or left within the week, nor that recording began.
 */
function agreedWeek(call: ReadCall) {
  const { weekOf, planUnder, agreedMinutes } = companyCalendar(call)
  const isPlanned = ({ plan }: PersonsDay) => plan.pattern
  return (start: string, judgedOn: (day: string) => PersonsDay) => {
    const days = weekOf(start)
    const week = days.map(judgedOn)
    const owed = week.map((judged, place) => {
      if (isPlanned(judged)) return isCountedByWeek(judged) ? judged.agreedMin - judged.freeMin : 0
      // on days on which they weren't here, the hours that they came to or left
      const nearest = week.slice(place).find(isPlanned) ?? week.findLast(isPlanned)
      const day = days[place] as string
      const plan = planUnder(nearest?.plan.rule, day)
      return isCountedByWeek({ plan }) && plan.state !== 'holiday' ? agreedMinutes(plan, day) : 0
    })
    return sumOf(owed)
  }
}

/**
 * The day with which a week ends. Whoever leaves within it has ended it, and been paid for it, also when they are taken
 * on again later. So has a company that stops recording attendance, or is paused. Of a week that was paused as a whole, it
 * is the first for which something was entered.
 */
const lastRecorded = (week: string[], judgedOn: (day: string) => PersonsDay) =>
  week.findLast(day => isRecorded(judgedOn(day)) && !judgedOn(day).wasShut) ??
  week.find(day => isRecorded(judgedOn(day))) ??
  (week.at(-1) as string)

export const isRecorded = ({ counts, plan: { state } }: PersonsDay) =>
  counts && state !== 'pre' && state !== 'post'

export type CountedWeek = ReturnType<ReturnType<typeof dayCounter>>['weeks'][number]

/** Hours may change within a week. */
const isCountedByWeek = ({ plan: { pattern } }: Pick<PersonsDay, 'plan'>) =>
  pattern && overtimeBy(pattern) === 'week'

/** A day without a check-out counts in neither. */
function hoursOf(week: CountedDay[]) {
  const whole = week.filter(({ missedOut }) => !missedOut)
  return {
    worked: sumOf(whole, day => day.workedMin),
    expected: sumOf(whole, day => day.expectedMin),
    pattern: week.find(({ plan }) => plan.pattern)?.plan.pattern,
  }
}
