/*
 * Checks the date helpers as tables of calls beside the results they should give, mostly at edges:
 * midnight in Dhaka, leap days, turns of the year and bounds between wordings. Days go in as plain
 * texts, and wall times are first parsed from a text. Where a helper depends on today, that day or
 * moment is passed in, so results don't change with the clock of the machine.
 */
import { expect, test } from 'vitest'
import {
  addDays,
  clockText,
  dayRangeText,
  daysBetween,
  dueWords,
  fiscalYearLabel,
  fiscalYearOf,
  formatBdDateTime,
  hourLabel,
  longDayText,
  MONTH_ABBR,
  monthAbbr,
  monthEnd,
  monthStart,
  monthYear,
  parseBdDateTime,
  periodText,
  rangeWithYear,
  sameDayIn,
  shortDate,
  shortDay,
  todayBd,
  weekdayDate,
  weekStart,
} from './dates'

/**
 * The cast only quiets the type: a text without a full time to the second gives undefined, and the
 * helpers that take a Date would throw on it.
 */
const at = (time: string) => parseBdDateTime(time) as Date

// Calls run while the table is built, before its tests start. 17:59:59Z plus six hours is still
// 23:59:59 on 31 December; one second later it is 1 January.
test.each([
  ['today just before midnight in Dhaka', todayBd(new Date('2025-12-31T17:59:59Z')), '2025-12-31'],
  ['today from midnight in Dhaka', todayBd(new Date('2025-12-31T18:00:00Z')), '2026-01-01'],
  ['a leap day', addDays('2028-02-28', 1), '2028-02-29'],
  ['no leap day', addDays('2026-03-01', -1), '2026-02-28'],
  ['days across a year', daysBetween('2025-12-30', '2026-01-02'), 3],
  ['days back', daysBetween('2026-01-02', '2025-12-30'), -3],
  ['a Saturday begins its week', weekStart('2026-03-14'), '2026-03-14'],
  ['a Friday ends its week', weekStart('2026-03-13'), '2026-03-07'],
  ['a week from Sunday', weekStart('2026-03-14', 0), '2026-03-08'],
  ['the month before January', monthStart('2026-01-31', -1), '2025-12-01'],
  ['the end of February', monthEnd('2028-01-31', 1), '2028-02-29'],
  ['an anniversary', sameDayIn('2027', '2020-03-14'), '2027-03-14'],
  ['the 29th of February in another year', sameDayIn('2027', '2024-02-29'), '2027-02-28'],
  ['the 29th of February in a leap year', sameDayIn('2028', '2024-02-29'), '2028-02-29'],
  ['the last day of a financial year', fiscalYearOf('2025-06-30'), 2024],
  ['the first day of a financial year', fiscalYearOf('2025-07-01'), 2025],
  ['a financial year', fiscalYearLabel(2025), 'FY\u00a02025-26'],
  ['a financial year across the century', fiscalYearLabel(2099), 'FY\u00a02099-00'],
])('%s', (_name, found, right) => {
  expect(found).toBe(right)
})

// A range ending 5 January 2026, seen from 30 December 2026, gets its year although that is the
// current one: it lies 359 days off, beyond the limit of 183.
test.each([
  [clockText(at('2025-03-03T15:05:00')), '3:05 pm'],
  [clockText(at('2025-03-03T00:00:00')), '12:00 am'],
  [clockText(at('2025-03-03T12:00:00')), '12:00 pm'],
  [rangeWithYear('2025-12-08', '2025-12-09', '2026-01-02'), '8 Dec – 9 Dec 2025'],
  [rangeWithYear('2025-12-30', '2026-01-01', '2026-01-02'), '30 Dec – 1 Jan'],
  [rangeWithYear('2026-01-01', '2026-01-05', '2026-12-30'), '1 Jan – 5 Jan 2026'],
  [rangeWithYear('2026-12-28', '2027-01-03', '2026-12-30'), '28 Dec – 3 Jan 2027'],
  [hourLabel(15), '3 pm'],
  [hourLabel(-1), '11 pm'],
  [hourLabel(24), '12 am'],
  [formatBdDateTime(at('2025-03-03T09:07:41')), '2025-03-03T09:07:00'],
  [shortDay('2025-03-03'), '3 Mar'],
  [shortDate('2025-01-05T10:00:00'), '5 Jan 2025'],
  [shortDate('soon'), 'soon'],
  [shortDate(undefined), ''],
  [shortDay('2025-03-03', true), 'Mon 3 Mar'],
  [shortDay(''), ''],
  [dayRangeText('2025-03-03', '2025-03-03'), 'Mon 3 Mar'],
  [dayRangeText('2025-03-03', '2025-04-11'), '3 Mar – 11 Apr'],
  [longDayText('2025-09-03'), 'Wed 3 Sep 2025'],
  [longDayText('soon'), 'soon'],
  [weekdayDate('2025-03-02T23:00:00Z'), 'Sun 2 Mar'],
  [weekdayDate('whenever it suits'), 'whenever i'],
  [weekdayDate(undefined), ''],
  [periodText('2025-03-03'), '3 Mar 2025'],
  [periodText('2025-03'), 'Mar 2025'],
  [periodText('2025-03-00'), 'Mar 2025'],
  [periodText('FY 2025-26'), 'FY 2025-26'],
  [monthYear('2025-03-03'), 'March 2025'],
  [monthAbbr('2025-09'), 'Sep'],
  [MONTH_ABBR.join(' '), 'Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec'],
])('%s', (found, right) => {
  expect(found).toBe(right)
})

// Each side of a bound is tried: 59 / 7 rounds to 8 weeks, while 60 goes over to months, 60 / 30 =
// 2.
test.each([
  [-2, '2 days late'],
  [-1, '1 day late'],
  [0, 'Due today'],
  [1, 'Tomorrow'],
  [6, 'In 6 days'],
  [7, 'Next week'],
  [13, 'Next week'],
  [14, 'In 2 weeks'],
  [59, 'In 8 weeks'],
  [60, 'In 2 months'],
])('%i days off: %s', (days, words) => {
  expect(dueWords(days)).toBe(words)
})

test('a wall time is found inside any text', () => {
  // The zone is dropped, not applied: midnight stays 00:00 in the UTC fields instead of becoming
  // 18:00 the day before.
  expect(at('2025-03-03T00:00:00+06:00').toISOString()).toBe('2025-03-03T00:00:00.000Z')
  expect(parseBdDateTime('2025-03-03')).toBeUndefined()
  expect(parseBdDateTime(undefined)).toBeUndefined()
})
