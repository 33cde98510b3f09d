import { sumOf } from '../../../model/numbers'
import type { HoursTotals } from '../../../model/time/hours'
import type { TimePolicy } from '../../../model/time/policy'
import { type CountedDay, type CountedWeek, cameOnClock, isLate, isRecorded } from './counted-days'

const HOUR = 60

/** What one person's days came to. */
export function totalsOf(days: CountedDay[], weeks: CountedWeek[], policy: TimePolicy): HoursTotals {
  const whole = days.filter(isFinished)
  const came = days.filter(cameOnClock)
  const count = (list: CountedDay[], is: (day: CountedDay) => unknown) => list.filter(is).length
  const late = count(days, isLate)
  const kind = kindOf(days)
  const workedMin = sumOf(whole, day => day.workedMin)
  return withRates({
    workedMin,
    expectedMin: sumOf(whole, day => day.expectedMin),
    overtimeMin: sumOf(days, day => day.overtimeMin),
    sched: sumOf(days, day => day.attended + day.absent),
    attended: sumOf(days, day => day.attended),
    onTime: came.length - late,
    late,
    came: came.length,
    lateMin: sumOf(came, day => day.lateMin),
    early: count(days, day => day.earlyMin),
    missedOut: count(days, day => day.missedOut),
    absent: count(days, day => day.status === 'absent'),
    leave: sumOf(days, day => day.paidLeave),
    unpaid: sumOf(days, day => day.unpaidLeave),
    avgWeekMin: averageWeek(weeks) ?? Math.round(workedMin / Math.max(1, count(days, isRecorded) / 7)),
    people: 1,
    setPeople: kind === 'set' ? 1 : 0,
    weeklyPeople: kind === 'weekly' ? 1 : 0,
    untimedPeople: kind === 'untimed' ? 1 : 0,
    weeklyIn: kind === 'weekly' && days.some(({ attendance }) => attendance) ? 1 : 0,
    longDays: count(days, day => day.workedMin > policy.dayMaxH * HOUR),
    weeksOverNormal: weeks.filter(({ worked }) => worked > policy.weekNormalH * HOUR).length,
    weeksOverMax: weeks.filter(({ worked }) => worked > policy.weekMaxH * HOUR).length,
  })
}

/** Of the weeks that are over, without those of nothing but leave; null before the first. */
export function averageWeek(weeks: CountedWeek[]) {
  const some = weeks.filter(({ expected, worked }) => expected || worked)
  // recording may begin within a week, as may somebody's time here
  const recorded = some.flatMap(({ days }) => days).filter(isRecorded).length
  return recorded ? Math.round(sumOf(some, ({ worked }) => worked) / (recorded / 7)) : null
}

/** Of several people, or of sums of them. */
export function addUp(list: readonly HoursSums[]): HoursSums {
  const sums = Object.fromEntries(SUMMED.map(key => [key, 0])) as HoursSums
  // each person once: to go through thousands for each figure takes ten times as long
  for (const one of list) for (const key of SUMMED) sums[key] += one[key]
  return sums
}

/** People are added up first and divided then, so that each counts for what they worked. */
export const averaged = (sums: HoursSums): HoursTotals =>
  withRates({ ...sums, avgWeekMin: sums.people ? Math.round(sums.avgWeekMin / sums.people) : 0 })

/** A day counts once it is over or left, unless nobody knows when they left. */
export const isFinished = ({ missedOut, attendance, isOver }: CountedDay) =>
  !missedOut && (attendance ? Boolean(attendance.out) : isOver)

const SUMMED = [
  'workedMin',
  'expectedMin',
  'overtimeMin',
  'sched',
  'attended',
  'onTime',
  'late',
  'came',
  'lateMin',
  'early',
  'missedOut',
  'absent',
  'leave',
  'unpaid',
  'people',
  'setPeople',
  'weeklyPeople',
  'untimedPeople',
  'weeklyIn',
  'longDays',
  'weeksOverNormal',
  'weeksOverMax',
  'avgWeekMin',
] as const satisfies (keyof HoursTotals)[]
type HoursSums = Record<(typeof SUMMED)[number], number>

type Rates = 'hoursPct' | 'attendanceRate' | 'punctuality'

const withRates = (totals: Omit<HoursTotals, Rates>): HoursTotals => ({
  ...totals,
  hoursPct: share(totals.workedMin, totals.expectedMin),
  attendanceRate: share(totals.attended, totals.sched),
  punctuality: share(totals.onTime, totals.came),
})

/** In percent, to a tenth; null when there is nothing to share. */
const share = (part: number, whole: number) => (whole ? Math.round((part / whole) * 1000) / 10 : null)

function kindOf(days: CountedDay[]) {
  const pattern = days.findLast(({ plan }) => plan.pattern)?.plan.pattern
  if (pattern?.tracking !== 'required') return 'untimed'
  return pattern.arrangement === 'weekly' ? 'weekly' : 'set'
}
