/*
 * Finds where a run of counted days went past what the policy allows, and words each case for
 * whoever reads it. The rules in the table each pick out their days, and then the longest run of
 * absences is held against its own limit and comes last in the result. Both ways leave out days on
 * which the pattern has the check switched off, and both turn the remaining days into dated facts.
 */
import { addDays, shortDay } from '../../../model/dates'
import type { PolicyCheck, TimePolicy } from '../../../model/time/policy'
import type { ReviewedDay } from '../../../model/time/reviews'
import { type CheckKind, isCheckOn, logsVisits } from '../../../model/time/work-pattern'
import { plural } from '../../../model/words'
import type { BrokenLimit } from './broken-limit'
import { type CountedDay, isLate } from './counted-days'

interface Counted {
  check: PolicyCheck
  /** the pattern's check that switches it */
  watched?: CheckKind
  /** "late arrival" */
  one: string
  reason: string
  /**
   * Any truthy answer counts the day, so a number of minutes will do: 0 is no hit.
   */
  is(day: CountedDay): unknown
  fact(day: CountedDay): string
}

const COUNTED: Counted[] = [
  {
    check: 'latesMonth',
    watched: 'late',
    one: 'late arrival',
    reason: 'Repeated late arrivals',
    is: isLate,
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
    // This rule has no `watched`, so no check of a pattern switches it; only a pattern that logs
    // visits exempts the day.
    is: ({ attendance, plan }) => attendance?.in.where?.at === 'elsewhere' && !logsVisits(plan.pattern),
    fact: day => `checked in at ${day.attendance?.in.where?.place || 'another place'}`,
  },
]

/** Where a month went past the policy; `period` names it. */
export function monthLimits(days: CountedDay[], policy: TimePolicy, period: string): BrokenLimit[] {
  const counted = COUNTED.flatMap(({ check, watched, one, reason, is, fact }): BrokenLimit[] => {
    const hits = days.filter(day => is(day) && isWatched(day, watched))
    const allowed = policy[check]
    // Reaching the limit is still within it: with 3 allowed, 3 hits give nothing and 4 give
    // `times` 4/3. With 0 allowed the divisor is 1, so 2 hits give 2.
    if (hits.length <= allowed) return []
    return [
      {
        check,
        reason,
        text: `${plural(hits.length, one)} in ${period} (${allowed} allowed)`,
        ...restingOn(hits, fact),
        times: hits.length / Math.max(1, allowed),
      },
    ]
  })
  // Unwatched days are dropped before the run is sought, so they leave a gap that ends it.
  const run = longestAbsence(days.filter(day => isWatched(day, 'absent')))
  if (run.length <= policy.absentRun) return counted
  const inARow: BrokenLimit = {
    check: 'absentRun',
    reason: 'Absence without leave',
    text: `Absent ${plural(run.length, 'day')} in a row in ${period} (${policy.absentRun} allowed)`,
    ...restingOn(run, () => 'absent'),
    times: run.length / Math.max(1, policy.absentRun),
  }
  return [...counted, inARow]
}

/**
 * A day without a pattern counts, as nothing there switches the check off.
 */
const isWatched = ({ plan: { pattern } }: CountedDay, check?: CheckKind) =>
  !check || !pattern || isCheckOn(pattern, check)

function restingOn(hits: CountedDay[], fact: (day: CountedDay) => string) {
  const days = hits.map((hit): ReviewedDay => ({ day: hit.day, text: fact(hit) }))
  return { days, facts: days.map(({ day, text }) => `${shortDay(day, true)}: ${text}`) }
}

/** Days off and holidays don't break a run; days that don't count, such as those of a pause, do. */
function longestAbsence(days: CountedDay[]) {
  let longest: CountedDay[] = []
  let run: CountedDay[] = []
  for (const [place, day] of days.entries()) {
    // Needs the days in ascending order: an entry whose predecessor isn't the day before starts
    // afresh.
    if (days[place - 1]?.day !== addDays(day.day, -1)) run = []
    // Skips the reset below: absent, off, absent is a run of 2, not 3.
    if (day.status === 'off' || day.status === 'holiday') continue
    run = day.status === 'absent' ? [...run, day] : []
    // Of runs equally long, the first stays.
    if (run.length > longest.length) longest = run
  }
  return longest
}
