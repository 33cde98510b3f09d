/*
 * Checks the wording of work patterns together with the arithmetic and the conversions it rests
 * on. Most cases start from the `pattern` helper at the end, which takes the body of a new pattern
 * and lays overrides on it. Tables fix exact sentences for the different arrangements, so a change
 * of wording shows up here. The later tests send patterns through `toServerPattern` and
 * `fromServerPattern` and expect the stored days to come back unchanged.
 */
import { expect, test } from 'vitest'
import {
  changeStartDay,
  spanMinutes,
  timeOfMinutes,
  usualHours,
  weeklyMinutes,
  weekStartOf,
} from './pattern-arithmetic'
import { fromServerPattern, newPatternBody, toServerPattern } from './pattern-forms'
import { autoPatternName, patternJudging, patternSummary, suggestedType, weekdaysText } from './pattern-words'
import type { Arrangement, EditedPattern, TimeSpan } from './work-pattern'

/**
 * Closed weekdays, counted from Sunday as 0. It has to stand above the tables, since they call
 * `pattern` while the module loads.
 */
const FRIDAY = [5]

// An end before the start belongs to the next day: 360 − 1320 + 1440 = 480. Equal times mean a
// full day, not zero minutes, and an hour without its leading zero is accepted.
test.each([
  [{ start: '22:00', end: '06:00' }, 480],
  [{ start: '09:00', end: '09:00' }, 1440],
  [{ start: '9:30', end: '18:00' }, 510],
])('%j lasts %i minutes', (span, minutes) => expect(spanMinutes(span)).toBe(minutes))

// The week begins on the day after the closed ones. With no closed day, or nothing but closed
// days, there is no such day and Sunday is used.
test.each([
  [[5, 6], 0],
  [[5], 6],
  [[], 0],
  [[0, 1, 2, 3, 4, 5, 6], 0],
])('closed on %j, a week starts on %i', (closed, start) => expect(weekStartOf(closed)).toBe(start))

// 5 December 2026 is a Saturday, the very day on which this week starts, so the answer lies seven
// days on. From the Sunday after, it is six.
test('a change can start next week, which is never today', () => {
  expect(changeStartDay('next', '', '2026-12-05', 6)).toBe('2026-12-12')
  expect(changeStartDay('next', '', '2026-12-06', 6)).toBe('2026-12-12')
})

// The columns are the case's name, the pattern, then its summary, proposed name and judging.
test.each<[string, EditedPattern, string, string, string]>([
  [
    'the office',
    pattern('fixed'),
    'Sun–Thu 9:00–18:00, 1h break, 40h a week',
    'Office 9–6, Sun–Thu',
    'Late after 9:15. Early if out before 17:45. Break up to 60 min. Absent if no check-in on Sun–Thu.',
  ],
  [
    'the night shift',
    pattern('fixed', { hours: { start: '22:00', end: '06:00' } }),
    'Sun–Thu 22:00–6:00 (overnight), 1h break, 35h a week',
    'Night 10–6, Sun–Thu',
    'Late after 22:15. Early if out before 5:45. Break up to 60 min. Absent if no check-in on Sun–Thu.',
  ],
  [
    'hours a day',
    pattern('flex_day'),
    '8h a day, any time, Sun–Thu, 40h a week',
    'Flexible 8h a day',
    'Never late. Absent if no check-in on Sun–Thu. A short week is flagged after 30 min under.',
  ],
  [
    'part-time',
    pattern('weekly', { daysPerWeek: 3 }),
    '20h a week, any time, at least 3 days',
    'Part-time 20h a week',
    "Never late or absent. The week's total is checked when the week ends.",
  ],
  [
    'full-time by the week',
    pattern('weekly', { weekMin: 2100 }),
    '35h a week, any time',
    '35h a week, flexible',
    "Never late or absent. The week's total is checked when the week ends.",
  ],
  [
    'shifts',
    pattern('rotating', { cycle: ['m', 'gone'] }),
    'A 2-week cycle: Morning, then a shift',
    'Rotating 2-week shifts',
    'Late after 9:15. Early if out before 17:45. Break up to 60 min. Absent if no check-in on Sun–Thu.',
  ],
])('%s in words', (_what, edited, summary, name, judging) => {
  // Only "m" has a name here, so the other id of the cycle must come out as "a shift".
  expect(patternSummary(edited, 6, { m: 'Morning' })).toBe(summary)
  expect(autoPatternName(edited, 6)).toBe(name)
  expect(patternJudging(edited, 6)).toBe(judging)
})

// 23:50 is minute 1430; 15 more make 1445, which is five past midnight and not 24:05.
test('lateness after midnight is told on the clock', () => {
  expect(patternJudging(pattern('fixed', { hours: { start: '23:50', end: '06:00' } }), 6)).toMatch(
    /^Late after 0:05\./,
  )
})

// Saturday and Friday touch on the calendar but lie at opposite ends of a week from Saturday, so
// they aren't joined into one run.
test.each([
  [[0, 1, 3], 0, 'Sun, Mon and Wed'],
  [[6, 0], 6, 'Sat, Sun'],
  [[5, 6], 6, 'Sat and Fri'],
  [[6, 0, 2, 3, 4], 6, 'Sat, Sun and Tue–Thu'],
])('%j with a week from %i reads %s', (days, start, text) => expect(weekdaysText(days, start)).toBe(text))

test('usual hours are those of most days, else of the first', () => {
  const edited = pattern('fixed')
  const later = { start: '10:00', end: '18:00' }
  // Two of five working days move, so 9:00 still has three. Moving Wednesday as well gives 10:00
  // the majority.
  for (const weekday of [1, 2]) (edited.days[weekday] as { segments: TimeSpan[] }).segments = [later]
  expect(usualHours(edited)?.start).toBe('09:00')
  ;(edited.days[3] as { segments: TimeSpan[] }).segments = [later]
  expect(usualHours(edited)).toEqual(later)
})

test('a suggested employment type follows the hours', () => {
  expect(
    [pattern('weekly', { weekMin: 2099 }), pattern('weekly', { weekMin: 2100 }), pattern('output')].map(
      suggestedType,
    ),
  ).toEqual(['Part-time', undefined, 'Commission-based'])
})

test('a rotating cycle is stored spelled out, recognised again, and keeps weeks whose pattern is gone', () => {
  const office = { id: 'office', days: pattern('fixed').days }
  const night = { id: 'night', days: pattern('fixed', { hours: { start: '22:00', end: '06:00' } }).days }
  // Two weeks of seven days are written out from the patterns that the cycle names, so the stored
  // form can be read without their ids.
  const stored = toServerPattern(pattern('rotating', { cycle: ['office', 'night'] }), [office, night])
  expect(stored.days).toHaveLength(14)
  expect(patternSummary(stored, 6)).toBe('A 2-week cycle: 9:00–18:00, then 22:00–6:00')
  expect(patternJudging(stored, 6)).toMatch(
    /^Late after 9:15 or 22:15. Early if out before 17:45 or 5:45. .* no check-in on Sun–Thu.$/,
  )
  // The night pattern isn't passed in, so its week gets an empty id, yet saving again must return
  // the same 14 days.
  const edited = fromServerPattern(stored, FRIDAY, [office])
  expect(edited.cycle).toEqual(['office', ''])
  expect(toServerPattern(edited, [office]).days).toEqual(stored.days)
})

test.each(['fixed', 'flex_day', 'rotating'] as const)(
  'a weekday of %s hours that the company closed on keeps them when they are edited and saved',
  arrangement => {
    const stored = toServerPattern(pattern(arrangement, { cycleWeeks: 1 }), [])
    // Place 4 is Thursday, as the cycle is a single week. It is off but still carries its hours
    // and the closed mark, and all of that has to survive the round trip.
    const days = stored.days.map((day, place) => (place === 4 ? { ...day, on: false, closed: true } : day))
    const edited = fromServerPattern({ ...stored, days }, FRIDAY)
    expect(toServerPattern(edited, []).days).toEqual(days)
  },
)

test('an older pattern on the company week follows its closed days', () => {
  const [open] = pattern('fixed').days
  const stored = {
    ...toServerPattern(pattern('fixed'), []),
    companyWeek: true,
    days: Array(7).fill({ on: false, segments: [] }),
  }
  // This replaces one place of the array. The seven places share one object after `fill`, so
  // changing that object would alter all of them.
  stored.days[2] = open
  const edited = fromServerPattern(stored, FRIDAY)
  expect(edited.days.map(day => day.on)).toEqual([true, true, true, true, true, false, true])
  // Tuesday's hours reach all six open days: 9 hours less a 60 min break is 480 min.
  expect(weeklyMinutes(edited)).toBe(6 * 480)
})

test('minutes come round the clock', () =>
  expect([timeOfMinutes(-15), timeOfMinutes(1445)]).toEqual(['23:45', '00:05']))

/**
 * Being a function declaration, it can be used by the tables above it. `hours` is split off
 * because it isn't a field of the pattern: it is written into the days that are on, leaving closed
 * ones alone.
 */
function pattern(
  arrangement: Arrangement,
  { hours, ...more }: Partial<EditedPattern> & { hours?: TimeSpan } = {},
): EditedPattern {
  const body = { ...newPatternBody(arrangement, FRIDAY), ...more }
  if (hours) for (const day of body.days) if (day.on) day.segments = [hours]
  return body
}
