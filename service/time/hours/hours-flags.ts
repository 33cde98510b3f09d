import { monthYear, shortDay } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { HoursFlag } from '../../../model/time/hours'
import type { PolicyCheck, TimePolicy } from '../../../model/time/policy'
import type { ReviewedDay } from '../../../model/time/reviews'
import { type CheckKind, isCheckOn } from '../../../model/time/work-pattern'
import { plural } from '../../../model/words'
import type { CountedDay, CountedWeek } from './counted-days'

interface Person {
  id: string
  name: string
}

type Found = Pick<HoursFlag, 'text' | 'reason' | 'facts' | 'period'> & {
  check: PolicyCheck
  at: string
  /** how far past what is allowed: 1.5 is half as much again */
  times: number
  /** that it rests on */
  days?: ReviewedDay[]
}

interface Counts {
  days: CountedDay[]
  weeks: CountedWeek[]
}

export function hoursFlags(
  { id, name }: Person,
  { policy, meId, ...counts }: Counts & { policy: TimePolicy; meId: string },
): HoursFlag[] {
  return brokenLimits(counts, policy).map(({ check, at, days: _days, isSerious, ...flag }) => ({
    ...flag,
    key: `${id}:${check}:${at}`,
    personId: id,
    name,
    level: isSerious ? 'serious' : 'over',
    canWarn: id !== meId,
  }))
}

/** Half as much again as allowed. */
const SERIOUS = 1.5

/** Where somebody went past the policy, month by month and week by week. */
export function brokenLimits({ days, weeks }: Counts, policy: TimePolicy) {
  const months = [...groupBy(days, ({ day }) => day.slice(0, 7))]
  const found = [
    ...months.flatMap(([month, ofMonth]) => monthFlags(month, ofMonth, policy)),
    ...weeks.flatMap(week => weekFlags(week, policy)),
  ]
  return found
    .filter(({ check }) => !policy.off.includes(check))
    .map(({ times, ...limit }) => ({ ...limit, isSerious: times >= SERIOUS }))
}

interface Counted {
  check: PolicyCheck
  /** the pattern's check that switches it */
  watched?: CheckKind
  /** "late arrival" */
  one: string
  reason: string
  is(day: CountedDay): unknown
  fact(day: CountedDay): string
}

const COUNTED: Counted[] = [
  {
    check: 'latesMonth',
    watched: 'late',
    one: 'late arrival',
    reason: 'Repeated late arrivals',
    is: day => day.lateMin && day.basis === 'clock',
    fact: day => `${day.lateMin} min late`,
  },
  {
    check: 'earlyMonth',
    watched: 'early',
    one: 'early leave',
    reason: 'Repeatedly leaving early',
    is: day => day.earlyMin,
    fact: day => `left ${day.earlyMin} min early`,
  },
  {
    check: 'missedOutMonth',
    watched: 'noCheckout',
    one: 'missed check-out',
    reason: 'Repeatedly not checking out',
    is: day => day.missedOut,
    fact: () => 'no check-out',
  },
  {
    check: 'absentMonth',
    watched: 'absent',
    one: 'absent day',
    reason: 'Absence without leave',
    is: day => day.status === 'absent',
    fact: () => 'absent',
  },
  {
    check: 'elsewhereMonth',
    one: 'check-in away from home and office',
    reason: 'Checking in away from home and office',
    is: day => day.attendance?.in.where?.at === 'elsewhere',
    fact: day => `checked in at ${day.attendance?.in.where?.place || 'another place'}`,
  },
]

function monthFlags(month: string, days: CountedDay[], policy: TimePolicy): Found[] {
  const period = monthYear(month)
  const counted = COUNTED.flatMap(({ check, watched, one, reason, is, fact }): Found[] => {
    const hits = days.filter(day => is(day) && isWatched(day, watched))
    const allowed = policy[check]
    if (hits.length <= allowed) return []
    return [
      {
        check,
        at: month,
        period,
        reason,
        text: `${plural(hits.length, one)} in ${period} (${allowed} allowed)`,
        ...restingOn(hits, fact),
        times: hits.length / Math.max(1, allowed),
      },
    ]
  })
  const run = longestAbsence(days.filter(day => isWatched(day, 'absent')))
  if (run.length <= policy.absentRun) return counted
  const inARow: Found = {
    check: 'absentRun',
    at: month,
    period,
    reason: 'Absence without leave',
    text: `Absent ${plural(run.length, 'day')} in a row in ${period} (${policy.absentRun} allowed)`,
    ...restingOn(run, () => 'absent'),
    times: run.length / Math.max(1, policy.absentRun),
  }
  return [...counted, inARow]
}

const isWatched = ({ plan: { pattern } }: CountedDay, check?: CheckKind) =>
  !check || !pattern || isCheckOn(pattern, check)

function restingOn(hits: CountedDay[], fact: (day: CountedDay) => string) {
  const days = hits.map((hit): ReviewedDay => ({ day: hit.day, text: fact(hit) }))
  return { days, facts: days.map(({ day, text }) => `${shortDay(day, true)}: ${text}`) }
}

/** Days off and holidays don't break a run. */
function longestAbsence(days: CountedDay[]) {
  let longest: CountedDay[] = []
  let run: CountedDay[] = []
  for (const day of days) {
    if (day.status === 'off' || day.status === 'holiday') continue
    run = day.status === 'absent' ? [...run, day] : []
    if (run.length > longest.length) longest = run
  }
  return longest
}

function weekFlags({ start, days, worked, expected }: CountedWeek, policy: TimePolicy): Found[] {
  const period = `the week of ${shortDay(start)}`
  const hours = (minutes: number) => `${Number((minutes / 60).toFixed(1))} h`
  const overtime = days.reduce((sum, day) => sum + day.overtimeMin, 0)
  const fromHome = days.filter(({ attendance }) => attendance?.in.where?.at === 'home').length
  const breaks = days.filter(({ attendance }) => (attendance?.breaks.length ?? 0) > policy.breaksDay)
  const found: (Found | false)[] = [
    expected > 0 &&
      worked < (expected * policy.minWeekPct) / 100 && {
        check: 'minWeekPct',
        at: start,
        period,
        reason: 'Working fewer hours than agreed',
        text: `${hours(worked)} of ${hours(expected)} worked in ${period} (${policy.minWeekPct}% at least)`,
        facts: [`${hours(worked)} worked, ${hours(expected)} expected`],
        times: (expected * policy.minWeekPct) / 100 / Math.max(1, worked),
      },
    overtime > policy.overtimeWeekH * 60 && {
      check: 'overtimeWeekH',
      at: start,
      period,
      reason: 'More overtime than allowed',
      text: `${hours(overtime)} overtime in ${period} (${policy.overtimeWeekH} h at most)`,
      facts: [`${hours(overtime)} overtime`],
      times: overtime / 60 / Math.max(1, policy.overtimeWeekH),
    },
    worked > policy.weekMaxH * 60 && {
      check: 'weekMaxH',
      at: start,
      period,
      reason: 'More hours a week than allowed',
      text: `${hours(worked)} worked in ${period} (${policy.weekMaxH} h at most)`,
      facts: [`${hours(worked)} worked`],
      times: worked / 60 / policy.weekMaxH,
    },
    breaks.length > 0 && {
      check: 'breaksDay',
      at: start,
      period,
      reason: 'More breaks than allowed',
      text: `More than ${plural(policy.breaksDay, 'break')} on ${plural(breaks.length, 'day')} in ${period}`,
      facts: breaks.map(
        ({ day, attendance }) => `${shortDay(day, true)}: ${plural(attendance?.breaks.length ?? 0, 'break')}`,
      ),
      times: 1,
    },
    fromHome > policy.homeWeek && {
      check: 'homeWeek',
      at: start,
      period,
      reason: 'Working from home more than agreed',
      text: `${plural(fromHome, 'day')} from home in ${period} (${policy.homeWeek} allowed)`,
      facts: [`${plural(fromHome, 'day')} from home`],
      times: fromHome / Math.max(1, policy.homeWeek),
    },
  ]
  return found.filter(flag => flag !== false)
}
