/*
 * Pins down the date arithmetic behind report periods and their comparisons. Fixed days go in as
 * text, so no result depends on the clock. The cases sit on the edges: the turn of a year, month
 * ends, leap days and an overlong first year.
 */
import { expect, test } from 'vitest'
import { earlier, type ReportPeriod, reportPeriod } from './reports'

const books = { first_from: '2016-02-14', first_to: '2016-06-30', fy_start: 7 }
const custom = { from: '2024-01-05', to: '2024-02-03' }

// A running period stops at today, so on 1 July 'fy' is a single day and 'last_fy' ends the day
// before.
test.each<[ReportPeriod, today: string, from: string, to: string]>([
  ['fy', '2025-03-15', '2024-07-01', '2025-03-15'],
  ['fy', '2025-07-01', '2025-07-01', '2025-07-01'],
  ['last_fy', '2025-03-15', '2023-07-01', '2024-06-30'],
  ['last_fy', '2025-06-30', '2023-07-01', '2024-06-30'],
  ['last_fy', '2025-07-01', '2024-07-01', '2025-06-30'],
  ['last_month', '2025-03-15', '2025-02-01', '2025-02-28'],
  ['last_month', '2025-01-31', '2024-12-01', '2024-12-31'],
  ['custom', '2025-03-15', custom.from, custom.to],
])('%s on %s runs from %s to %s', (period, today, from, to) => {
  expect(reportPeriod(period, today, custom, books)).toEqual({ from, to })
})

test('a company whose years begin in January has its own', () => {
  const january = { ...books, fy_start: 1 }
  const lastYear = { from: '2024-01-01', to: '2024-12-31' }
  expect(reportPeriod('last_fy', '2025-03-15', custom, january)).toEqual(lastYear)
})

// The last year is found from the day before the running one begins: 2027-06-30 here, which falls
// in the 15-month first year.
test('a first year of more than 12 months is one year, while it runs and after it', () => {
  const first = { from: '2026-04-01', to: '2027-06-30' }
  const young = { first_from: first.from, first_to: first.to, fy_start: 7 }
  expect(reportPeriod('fy', '2026-12-01', custom, young)).toEqual({ from: first.from, to: '2026-12-01' })
  expect(reportPeriod('last_fy', '2027-08-18', custom, young)).toEqual(first)
})

// 11 to 20 March is ten days, so the ten before it are taken; whole months step back by months,
// and a month's end stays one, 29 February becoming 28.
test.each([
  ['prior', { from: '2025-01-01', to: '2025-03-31' }, { from: '2024-10-01', to: '2024-12-31' }],
  ['prior', { from: '2025-03-11', to: '2025-03-20' }, { from: '2025-03-01', to: '2025-03-10' }],
  ['year', { from: '2024-02-01', to: '2024-02-29' }, { from: '2023-02-01', to: '2023-02-28' }],
  ['year', { from: '2025-02-01', to: '2025-02-28' }, { from: '2024-02-01', to: '2024-02-29' }],
  ['prior', { to: '2025-03-31' }, { to: '2025-02-28' }],
] as const)('%s of %o is %o', (compare, span, expected) => {
  expect(earlier(span, compare)).toEqual(expected)
})
