/*
 * Turns a work pattern into the words people read: a one-line summary, sentences on how attendance
 * is judged, a proposed name and a suggested employment type. Functions that take a whole pattern
 * pick their wording by `arrangement`, then fetch days, hours and totals from the arithmetic
 * module and format them here. Longer texts are built as a list of optional pieces, from which
 * empty or false ones are dropped before joining. Nothing is stored or changed, so the functions
 * can be called in any order.
 */
import { WEEKDAY_ABBR } from '../dates'
import { durationText } from '../durations'
import {
  daysDiffer,
  firstMinutes,
  hasSplitShift,
  isOvernight,
  minutesOfTime,
  timeOfMinutes,
  usualHours,
  weeklyMinutes,
  weekOrder,
  weeksOf,
  workingDays,
} from './pattern-arithmetic'
import { ARRANGEMENTS, type EditedPattern, type TimeSpan, type WorkPattern } from './work-pattern'

/**
 * Minutes a week from which a weekly pattern counts as full-time: 2100 is 35 hours, and exactly
 * 2100 is enough.
 */
const FULL_TIME = 2100

/**
 * An arrangement without an entry is shown by its own key instead of failing.
 */
export const arrangementTitle = (arrangement: string) =>
  ARRANGEMENTS[arrangement as keyof typeof ARRANGEMENTS]?.title ?? arrangement

/** "Sun–Thu", or "Sat, Sun and Tue–Thu"; the week doesn't wrap round its start. */
export function weekdaysText(weekdays: number[], weekStart: number) {
  if (!weekdays.length) return 'No days'
  if (weekdays.length === 7) return 'Every day'
  // Neighbouring weekdays are gathered into runs. With a week from Saturday (6), the days 6, 0, 2,
  // 3, 4 become [6, 0] and [2, 3, 4].
  const runs: number[][] = []
  for (const weekday of weekOrder(weekStart)) {
    // `(weekday + 6) % 7` is the day before, so Sunday (0) follows Saturday (6). The comparison is
    // with the last day kept, so a skipped day breaks the run.
    const follows = runs.at(-1)?.at(-1) === (weekday + 6) % 7 && weekday !== weekStart
    if (!weekdays.includes(weekday)) continue
    if (follows) runs.at(-1)?.push(weekday)
    else runs.push([weekday])
  }
  const texts = runs.map(run => {
    const names = run.map(weekday => WEEKDAY_ABBR[weekday] as string)
    // A dash needs at least three days; two are listed, as in "Sat, Sun".
    return names.length > 2 ? `${names[0]}–${names.at(-1)}` : names.join(', ')
  })
  // The last run is joined with "and", the others with commas. With a single run the first part is
  // an empty string, which the filter drops so that no stray "and" appears.
  return [texts.slice(0, -1).join(', '), texts.at(-1)].filter(Boolean).join(' and ')
}

/** The pattern in one line. */
export function patternSummary(
  pattern: EditedPattern,
  weekStart: number,
  names: Record<string, string> = {},
): string {
  const { arrangement, cycleWeeks, weekMin, daysPerWeek, dailyMin } = pattern
  if (arrangement === 'fixed') return fixedSummary(pattern, weekStart)
  if (arrangement === 'flex_day') return flexSummary(pattern, weekStart)
  // A minimum of days or of daily minutes that is null or zero adds no words, while missing weekly
  // minutes read as zero.
  if (arrangement === 'weekly')
    return [
      `${durationText(weekMin ?? 0)} a week, any time`,
      daysPerWeek ? `, at least ${daysPerWeek} days` : '',
      dailyMin ? `, ${durationText(dailyMin)} on a day worked` : '',
    ].join('')
  if (arrangement === 'rotating') {
    const shifts = shiftsOf(pattern, names).join(', then ')
    // An empty list of shifts leaves out the colon too.
    return `A ${cycleWeeks}-week cycle${shifts && `: ${shifts}`}`
  }
  return arrangement === 'output'
    ? 'Paid for results. Check-ins optional, never absent'
    : 'Not tracked in VexoKX. Never absent'
}

/** By name while they are chosen; as stored, a cycle only has its hours. */
const shiftsOf = (pattern: EditedPattern, names: Record<string, string>) =>
  pattern.cycle?.map(id => names[id] ?? 'a shift') ??
  weeksOf(pattern).map(week => {
    // A week of the cycle without usual hours is told as "off", so its place in the order stays
    // visible.
    const usual = usualHours(week)
    return usual ? spanText(usual) : 'off'
  })

/**
 * The usual hours stand for the whole week, and "some days differ" warns where they don't hold.
 * The weekly total has breaks taken off: five days of 9:00–18:00 with a 60 min break give 5 × 480
 * = 2400 min, or 40h.
 */
function fixedSummary(pattern: WorkPattern, weekStart: number) {
  const usual = usualHours(pattern)
  return [
    weekdaysText(workingDays(pattern), weekStart),
    usual && ` ${spanText(usual)}${isOvernight(usual) ? ' (overnight)' : ''}`,
    daysDiffer(pattern) && ', some days differ',
    hasSplitShift(pattern) && ', split',
    pattern.breakMin > 0 && `, ${durationText(pattern.breakMin)} break`,
    `, ${durationText(weeklyMinutes(pattern))} a week`,
  ]
    .filter(Boolean)
    .join('')
}

function flexSummary(pattern: WorkPattern, weekStart: number) {
  const worked = workingDays(pattern)
  // The first worked day with minutes speaks for them all; days with zero or no minutes are passed
  // over before falling back to `firstMinutes`.
  const minutes = worked.map(day => pattern.days[day]?.minutes).find(Boolean) ?? firstMinutes(pattern)
  // Where any days will do, no weekdays can be counted, so the agreed number is used, or 5 if none
  // is set. The weekly total rests on it: 480 min × 5 is 40h.
  const days = pattern.anyDays ? (pattern.daysPerWeek ?? 5) : worked.length
  const when = pattern.anyDays ? `any ${days} days` : weekdaysText(worked, weekStart)
  const core = pattern.core ? `, in ${spanText(pattern.core)}` : ''
  return `${durationText(minutes)} a day, any time, ${when}, ${durationText(minutes * days)} a week${core}`
}

/** What attendance judges people by who follow the pattern, in sentences. */
export function patternJudging(pattern: WorkPattern, weekStart: number): string {
  const { arrangement, checks, core, anyDays, weekGraceMin } = pattern
  const days = byWeek(pattern, week => weekdaysText(workingDays(week), weekStart))
  const absent = `Absent if no check-in on ${days}.`
  if (arrangement === 'weekly') return "Never late or absent. The week's total is checked when the week ends."
  if (arrangement === 'output') return 'Check-ins log visits only.'
  if (arrangement === 'none') return 'The check-in button is hidden for them.'
  // Flexible days have no fixed start, so lateness exists only with core hours, and absence only
  // where the weekdays are set. For timed patterns a check is left out only when it is exactly
  // `false`; an unset one still counts as on.
  const sentences =
    arrangement === 'flex_day'
      ? [
          core ? `Late after ${timeText(core.start)}.` : 'Never late.',
          !anyDays && absent,
          `A short week is flagged after ${weekGraceMin} min under.`,
        ]
      : [...timedJudging(pattern), checks.absent !== false && absent]
  return sentences.filter(Boolean).join(' ')
}

function timedJudging(pattern: WorkPattern) {
  const { checks, graceMin, breakMin, breakWindow, breakPaid } = pattern
  // An empty time stays empty, which lets the callers drop the whole sentence. Otherwise the sum
  // goes round midnight: 23:50 with 15 min of grace becomes 0:05.
  const shifted = (time = '', minutes = 0) => time && timeText(timeOfMinutes(minutesOfTime(time) + minutes))
  // Grace is added to the start and taken from the end, so 9:00–18:00 with 15 min gives 9:15 and
  // 17:45. Weeks that come to the same time are told once.
  const start = byWeek(pattern, week => shifted(usualHours(week)?.start, graceMin))
  const end = byWeek(pattern, week => shifted(usualHours(week)?.end, -graceMin))
  const between = breakWindow
    ? `, between ${timeText(breakWindow.start)} and ${timeText(breakWindow.end)}`
    : ''
  return [
    start && checks.late !== false && `Late after ${start}.`,
    end && checks.early !== false && `Early if out before ${end}.`,
    breakMin > 0 && `Break up to ${breakMin} min${between}${breakPaid ? ', paid' : ''}.`,
  ]
}

/** What is said of a week; where those of a cycle differ, of each: "6:15 or 22:15". */
const byWeek = (pattern: WorkPattern, say: (week: WorkPattern) => string) =>
  [...new Set(weeksOf(pattern).map(say))].filter(Boolean).join(' or ')

/** The name the editor proposes. */
export function autoPatternName(pattern: WorkPattern, weekStart: number): string {
  const { arrangement, weekMin, cycleWeeks } = pattern
  if (arrangement === 'fixed') {
    const usual = usualHours(pattern)
    // Without usual hours there is nothing to put in the name, and the weekdays are left out as
    // well.
    if (!usual) return 'Fixed hours'
    const hours = `${shortHour(usual.start)}–${shortHour(usual.end)}`
    return `${isOvernight(usual) ? 'Night' : 'Office'} ${hours}, ${weekdaysText(workingDays(pattern), weekStart)}`
  }
  if (arrangement === 'flex_day') return `Flexible ${hoursText(firstMinutes(pattern))} a day`
  if (arrangement === 'weekly')
    return isFullTime(weekMin)
      ? `${hoursText(weekMin)} a week, flexible`
      : `Part-time ${hoursText(weekMin)} a week`
  if (arrangement === 'rotating') return `Rotating ${cycleWeeks}-week shifts`
  return arrangement === 'output' ? 'Paid for results' : 'Not tracked'
}

/** The employment type that goes with a pattern, if one does. */
export function suggestedType({ arrangement, weekMin }: WorkPattern) {
  if (arrangement === 'weekly') return isFullTime(weekMin) ? undefined : 'Part-time'
  if (arrangement === 'output') return 'Commission-based'
  return arrangement === 'none' ? 'Contractor / consultant' : undefined
}

/**
 * Missing minutes count as zero, and so as part-time.
 */
const isFullTime = (weekMin: number | null | undefined) => (weekMin ?? 0) >= FULL_TIME
/**
 * At most one decimal, and none when it is zero: 2400 min is "40h", 450 min is "7.5h".
 */
const hoursText = (minutes: number | null | undefined) => `${Number(((minutes ?? 0) / 60).toFixed(1))}h`

/** "9:00" */
export const timeText = (time: string) => time.replace(/^0(?=\d:)/, '')
export const spanText = ({ start, end }: TimeSpan) => `${timeText(start)}–${timeText(end)}`

/** "9", "5:30" on a 12-hour clock */
function shortHour(time: string) {
  const minutes = minutesOfTime(time)
  // Both midnight and noon leave a remainder of 0, which `|| 12` turns into 12. So 22:00 gives 10
  // and 00:00 gives 12.
  const hour = Math.floor(minutes / 60) % 12 || 12
  return minutes % 60 ? `${hour}:${time.slice(-2)}` : String(hour)
}
