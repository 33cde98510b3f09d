/*
 * Holds both ends of periodOf's answer against fixed days; the calls run while the table is built,
 * so one that throws stops the whole file.
 */
import { expect, test } from 'vitest'
import { periodOf } from './periods'

// December is 5 months after July and 5 % 3 = 2, so its quarter starts two months back, in
// October.
test.each([
  ['a month', periodOf('2028-02-29', 1), '2028-02-01', '2028-02-29'],
  ['a quarter', periodOf('2026-12-23', 3), '2026-10-01', '2026-12-31'],
  ['a half', periodOf('2027-01-01', 6), '2027-01-01', '2027-06-30'],
  ['the tax year on its last day', periodOf('2026-06-30', 12), '2025-07-01', '2026-06-30'],
  ['the tax year on its first day', periodOf('2026-07-01', 12), '2026-07-01', '2027-06-30'],
  ['a quarter of a year from February', periodOf('2027-01-31', 3, 2), '2026-11-01', '2027-01-31'],
])('%s', (_case, period, from, to) => {
  expect(period).toEqual({ from, to })
})
