/*
 * Checks the presets against fixed days in place of today, so that month ends, leap years and week
 * starts can be hit exactly. Ranges from rangeFromPreset, or custom ones, are then passed on to
 * previousRange, rangeLabel, inRange and rangeDays.
 */
import { expect, test } from 'vitest'
import {
  type DateRange,
  FUTURE_PRESETS,
  inRange,
  PAST_PRESETS,
  previousPeriodWord,
  previousRange,
  rangeDays,
  rangeFromPreset,
  rangeLabel,
} from './date-ranges'

const custom = (from: string, to: string): DateRange => ({ preset: 'custom', from, to })

// Columns are preset, today, from and to. Without `whole`, a running period stops at today. Weeks
// begin on Saturday: 2026-03-14 is one, so `week` has a single day there, while the 13th still
// belongs to the week from the 7th.
test.each([
  ['today', '2026-03-15', '2026-03-15', '2026-03-15'],
  ['yesterday', '2026-03-01', '2026-02-28', '2026-02-28'],
  ['week', '2026-03-14', '2026-03-14', '2026-03-14'],
  ['week', '2026-03-13', '2026-03-07', '2026-03-13'],
  ['lastweek', '2026-03-14', '2026-03-07', '2026-03-13'],
  ['7d', '2026-03-15', '2026-03-09', '2026-03-15'],
  ['30d', '2026-03-15', '2026-02-14', '2026-03-15'],
  ['90d', '2026-03-15', '2025-12-16', '2026-03-15'],
  ['month', '2026-03-15', '2026-03-01', '2026-03-15'],
  ['lastmonth', '2028-03-10', '2028-02-01', '2028-02-29'],
  ['lastmonth', '2026-01-31', '2025-12-01', '2025-12-31'],
  ['quarter', '2026-07-01', '2026-07-01', '2026-07-01'],
  ['quarter', '2026-12-31', '2026-10-01', '2026-12-31'],
  ['fy', '2026-06-15', '2025-07-01', '2026-06-15'],
  ['fy', '2026-07-01', '2026-07-01', '2026-07-01'],
  ['all', '2026-03-15', '2000-01-01', '2026-03-15'],
  ['unheard of', '2026-03-15', '2026-03-15', '2026-03-15'],
])('%s on %s: %s to %s', (preset, today, from, to) => {
  const range = rangeFromPreset(preset, today)
  // A name that isn't a preset falls back to a custom range of today alone.
  expect(range).toEqual({ preset: preset === 'unheard of' ? 'custom' : preset, from, to })
})

// With `whole`, a running period reaches its last day, so February asked for on the 10th ends on
// the 28th. next7 and next30 count today as a day: next30 adds 29 days to 15 March and ends on 13
// April.
test.each([
  ['week', '2026-03-13', '2026-03-07', '2026-03-13'],
  ['week', '2026-03-14', '2026-03-14', '2026-03-20'],
  ['month', '2026-02-10', '2026-02-01', '2026-02-28'],
  ['quarter', '2026-07-01', '2026-07-01', '2026-09-30'],
  ['fy', '2027-01-10', '2026-07-01', '2027-06-30'],
  ['all', '2026-03-15', '2000-01-01', '2100-12-31'],
  ['next7', '2026-03-15', '2026-03-15', '2026-03-21'],
  ['next30', '2026-03-15', '2026-03-15', '2026-04-13'],
  ['nextmonth', '2026-12-15', '2027-01-01', '2027-01-31'],
])('whole %s on %s: %s to %s', (preset, today, from, to) => {
  expect(rangeFromPreset(preset, today, true)).toEqual({ preset, from, to, whole: true })
})

// 1 to 31 March spans 30 steps, but from 1 February only 27 fit before March, so the earlier span
// is cut at the 28th. `lastmonth` isn't moved back by a month: February's 28 days are compared
// with the 28 days up to 31 January, hence 4 January.
test.each([
  ['7 days', rangeFromPreset('7d', '2026-03-15'), '2026-03-02', '2026-03-08'],
  ['this week so far', rangeFromPreset('week', '2026-03-10'), '2026-02-28', '2026-03-03'],
  ['this month so far', rangeFromPreset('month', '2026-03-15'), '2026-02-01', '2026-02-15'],
  ['a month longer than the one before', rangeFromPreset('month', '2026-03-31'), '2026-02-01', '2026-02-28'],
  [
    'a quarter longer than the one before',
    rangeFromPreset('quarter', '2026-06-30'),
    '2026-01-01',
    '2026-03-31',
  ],
  ['last month', rangeFromPreset('lastmonth', '2026-03-15'), '2026-01-04', '2026-01-31'],
  ['the year so far', rangeFromPreset('fy', '2026-03-15'), '2024-07-01', '2025-03-15'],
  ['a custom range', custom('2026-03-10', '2026-03-12'), '2026-03-07', '2026-03-09'],
])('%s is compared with %s to %s', (_name, range, from, to) => {
  expect(previousRange(range)).toEqual(custom(from, to))
})

test('labels', () => {
  const today = '2026-03-15'
  expect(rangeLabel(rangeFromPreset('fy', today))).toBe('FY to date (Jul–Jun)')
  expect(rangeLabel(rangeFromPreset('fy', today, true))).toBe('This FY (Jul–Jun)')
  expect(rangeLabel(custom('2026-03-03', '2026-03-03'))).toBe('3 Mar')
  expect(rangeLabel(custom('2026-03-03', '2026-04-01'))).toBe('3 Mar – 1 Apr')
  expect(rangeLabel(custom('2026-12-28', '2027-01-03'))).toBe('28 Dec – 3 Jan 2027')
  expect(previousPeriodWord(rangeFromPreset('lastmonth', today))).toBe('the month before')
  expect(previousPeriodWord(rangeFromPreset('all', today))).toBe('')
  expect(PAST_PRESETS).toHaveLength(12)
  // Ten presets are offered there; next7, next30 and nextmonth aren't among the past ones.
  expect(FUTURE_PRESETS.filter(preset => PAST_PRESETS.includes(preset))).toHaveLength(7)
})

test('what lies in a range', () => {
  const march = custom('2026-03-01', '2026-03-31')
  // Only the first ten characters count, so the last minute of 31 March is in, with no conversion
  // of its offset.
  const values = ['2026-03-31T23:59:00+06:00', '2026-04-01', '', undefined]
  expect(values.map(value => inRange(value, march))).toEqual([true, false, false, false])
  expect(inRange('', rangeFromPreset('all'))).toBe(true)
})

test('the days to plot are the latest', () => {
  const ends = (range: DateRange, max?: number) => {
    const days = rangeDays(range, max)
    return [days.length, days[0], days.at(-1)]
  }
  expect(ends(rangeFromPreset('all', '2026-03-31'))).toEqual([90, '2026-01-01', '2026-03-31'])
  // This range has 200 days; the default limit keeps the latest 120, counted back from its end.
  expect(ends(custom('2025-09-13', '2026-03-31'))).toEqual([120, '2025-12-02', '2026-03-31'])
  expect(ends(custom('2026-03-30', '2026-03-31'))).toEqual([2, '2026-03-30', '2026-03-31'])
})
