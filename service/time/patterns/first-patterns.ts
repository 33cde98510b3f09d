/*
 * Builds the pattern a company starts with and the templates it can choose from, and refits the
 * starting pattern when the weekly days off change. Bodies come from stored, which gives a default
 * for an arrangement, and hours, which fills in fixed times on chosen weekdays. The starting
 * pattern is found again by the name firstPattern gives it, so that name must come out the same
 * for the same days off.
 */
import { todayBd } from '../../../model/dates'
import { WEEKDAYS, weekStartOf } from '../../../model/time/pattern-arithmetic'
import { newPatternBody, toServerPattern } from '../../../model/time/pattern-forms'
import { patternSummary, weekdaysText } from '../../../model/time/pattern-words'
import type { PatternTemplate } from '../../../model/time/patterns-board'
import type { WorkPattern } from '../../../model/time/work-pattern'
import type { ChangeCall } from '../../kernel/call'
import { isSettingUp } from '../settings'
import { Patterns, PatternVersions } from './pattern-records'

/**
 * The numbers are positions in a pattern's `days`, with Sunday at 0. Friday, 5, is left out
 * because neither list below works on it.
 */
const [SAT, SUN, MON, TUE, WED, THU] = [6, 0, 1, 2, 3, 4]
const SIX_DAYS = [SAT, SUN, MON, TUE, WED, THU]
const FIVE_DAYS = [SUN, MON, TUE, WED, THU]

/** Followed by everyone until the company says otherwise: eight hours on every open day. */
export function firstPattern(weeklyOff: number[]) {
  // With 5 as the only day off, the open days are 0 to 4 and 6. Nine hours less the default break
  // of 60 minutes leaves eight.
  const open = openDays(weeklyOff)
  const name = `Office 9–6, ${weekdaysText(open, weekStartOf(weeklyOff))}`
  return { name, body: hours(open, '09:00', '18:00') }
}

/**
 * Until a company has set up its week, the pattern it began with keeps to the open days, unless somebody changed it.
 * After its first month that is so from today on.
 */
export function fitFirstPattern(call: ChangeCall, weeklyOff: number[], before: number[]) {
  const [patterns, versions] = [call.records(Patterns), call.records(PatternVersions)]
  const { name, body } = firstPattern(weeklyOff)
  const named = (wanted: string) => patterns.find().find(pattern => pattern.name === wanted)
  const first = named(firstPattern(before).name)
  const own = first ? versions.find({ patternId: first.id }, { by: 'from' }) : []
  const [began] = own
  // A version with a `by` was saved by somebody and stops the refit. So does a pattern that
  // already has the new name, which includes this very one when the open days haven't changed.
  if (!first || !began || own.some(({ by }) => by) || named(name)) return
  const from = isSettingUp(call) ? began.from : todayBd(call.now)
  // If a version already starts on that day its body is replaced, so one day doesn't get two
  // versions.
  const known = own.find(version => version.from === from)
  patterns.change(first.id, { name })
  if (known) versions.change(known.id, { body })
  else versions.add({ patternId: first.id, from, body, by: '' })
}

/**
 * Built while the module loads, above the code of hours and stored. That works because both are
 * function declarations; as const arrows they would not be ready yet.
 */
const TEMPLATES = [
  { key: 'office', name: 'Office 9–6, Sun–Thu', body: hours(FIVE_DAYS, '09:00', '18:00') },
  { key: 'factory', name: 'Factory 8–5, Sat–Thu', body: hours(SIX_DAYS, '08:00', '17:00') },
  { key: 'night', name: 'Night 10–6, Sat–Thu', body: hours(SIX_DAYS, '22:00', '06:00', 30) },
  { key: 'flexible', name: 'Flexible 8h a day', body: stored('flex_day') },
  { key: 'part-time', name: 'Part-time 20h a week', body: stored('weekly') },
  { key: 'results', name: 'Paid for results', body: stored('output') },
]

export function patternTemplates(weeklyOff: number[]): PatternTemplate[] {
  // shorter hours for a while don't close a day on which the company is open
  const ramadan = {
    key: 'ramadan',
    name: 'Ramadan office hours',
    body: hours(openDays(weeklyOff), '09:00', '15:30', 15),
  }
  // Only the Ramadan template follows the company's days off. The others keep the days in
  // TEMPLATES, and `weeklyOff` affects just how their summary is worded.
  return [...TEMPLATES, ramadan].map(template => ({
    ...template,
    temporary: template === ramadan,
    summary: patternSummary(template.body, weekStartOf(weeklyOff), {}),
  }))
}

const openDays = (weeklyOff: number[]) => WEEKDAYS.filter(day => !weeklyOff.includes(day))

/**
 * Keeps the rest of the fixed default and replaces its break and days. An end before the start, as
 * in 22:00 to 06:00, is stored as given in a single segment.
 */
function hours(weekdays: number[], start: string, end: string, breakMin = 60): WorkPattern {
  const body = stored('fixed')
  return {
    ...body,
    breakMin,
    days: body.days.map((_, weekday) =>
      weekdays.includes(weekday) ? { on: true, segments: [{ start, end }] } : { on: false, segments: [] },
    ),
  }
}

function stored(arrangement: WorkPattern['arrangement']) {
  return toServerPattern(newPatternBody(arrangement, [5]), [])
}
