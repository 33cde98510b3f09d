import { daysOf, monthYear, shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import type { PolicyCheck, TimePolicy } from '../../../model/time/policy'
import { type FlagKey, lastReviewedDay, type ReviewReason } from '../../../model/time/reviews'
import { type CheckKind, checksFor, isCheckOn, type WorkPattern } from '../../../model/time/work-pattern'
import { brokenLimits } from '../hours/broken-limits'
import type { CountedDay, CountedWeek } from '../hours/counted-days'

/** What a finished week gives reason to ask about: too many hours, or fewer than its pattern asks for. */
export function weekFindings(week: CountedWeek, policy: TimePolicy): ReviewReason[] {
  const { start, days, worked, expected, pattern } = week
  const hours = hoursByDay(days)
  const tooMany = brokenLimits({ days: [], weeks: [week] }, policy)
    .filter(({ check }) => check === 'weekMaxH')
    .map(({ text, isSerious }) =>
      finding('legal.week_max', {
        level: isSerious ? 'serious' : 'warn',
        label: `Over ${policy.weekMaxH} hours this week`,
        facts: [text],
        days: hours,
      }),
    )
  // what a manager took off isn't held against the week again
  const own = worked + sumOf(days, day => day.deductedMin)
  const isShort = pattern && isWatched(pattern, 'shortWeek') && own < expected - pattern.weekGraceMin
  if (!isShort) return tooMany
  const fact = `${durationText(own)} of ${durationText(expected)} worked in the week of ${shortDay(start)}`
  return [...tooMany, finding('time.short_week', { facts: [fact], days: hours })]
}

/** The policy's limits for a month, under the findings by which a day tells of the same. */
const MONTHLY: Partial<Record<PolicyCheck, FlagKey>> = {
  latesMonth: 'time.late_in',
  earlyMonth: 'time.early_out',
  missedOutMonth: 'time.no_checkout',
  absentMonth: 'time.missed_day',
  absentRun: 'time.missed_day',
  elsewhereMonth: 'loc.outside_places',
}

/** What a finished month gives reason to ask about. */
export function monthFindings(month: string, days: CountedDay[], policy: TimePolicy): ReviewReason[] {
  const broken = brokenLimits({ days, weeks: [] }, policy)
  const limits = [...groupBy(broken, ({ check }) => MONTHLY[check])].flatMap(([key, same]) => {
    if (!key) return []
    // days in a row are among all those of the month
    const [{ days: restsOn } = {}] = same
    const level = same.some(({ isSerious }) => isSerious) ? 'serious' : 'warn'
    return [finding(key, { level, facts: same.map(({ text }) => text), days: restsOn })]
  })
  return [...limits, ...shortMonth(month, days)]
}

/** A month's least hours, less leave, for whoever had the pattern from its first to its last day. */
function shortMonth(month: string, days: CountedDay[]): ReviewReason[] {
  const pattern = days[0]?.plan.pattern
  const least = pattern && isWatched(pattern, 'shortMonth') && pattern.monthMin
  const whole = daysOf(month, lastReviewedDay({ period: 'month', day: month }))
  const isWhole =
    days.length === whole.length &&
    days.every(({ plan, wasPaused }) => plan.patternId === days[0]?.plan.patternId && !wasPaused)
  if (!least || !isWhole) return []
  const open = days.filter(({ status }) => status !== 'off' && status !== 'holiday')
  const away = sumOf(open, day => day.paidLeave + day.unpaidLeave)
  const due = Math.round(least * (1 - away / Math.max(1, open.length)))
  const worked = sumOf(days, day => day.workedMin + day.deductedMin)
  if (worked >= due) return []
  const fact = `${durationText(worked)} of ${durationText(due)} worked in ${monthYear(month)}`
  return [finding('time.short_month', { facts: [fact], days: hoursByDay(days) })]
}

const hoursByDay = (days: CountedDay[]) =>
  days
    .filter(({ workedMin }) => workedMin)
    .map(({ day, workedMin }) => ({ day, text: durationText(workedMin) }))

const isWatched = (pattern: WorkPattern, check: CheckKind) =>
  pattern.tracking === 'required' &&
  checksFor(pattern.arrangement).includes(check) &&
  isCheckOn(pattern, check)

const finding = (key: FlagKey, found: Partial<ReviewReason>): ReviewReason => ({
  key,
  level: 'warn',
  outcome: 'FLAG',
  eventIds: [],
  facts: [],
  ...found,
})
