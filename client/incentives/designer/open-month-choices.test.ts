/*
 * Checks the choices by their first month, their last and their number.
 */
import { expect, test } from 'vitest'
import { openMonthChoices } from './open-month-choices'

// In the last row, 0 back and 12 ahead make 13 months; the lock on 2026-05 drops five, which
// leaves 8.
test.each<[Parameters<typeof openMonthChoices>, [first: string, last: string, count: number]]>([
  [
    ['2026-03', ['2026-02']],
    ['2026-03', '2027-03', 13],
  ],
  [
    ['2026-03', []],
    ['2025-12', '2027-03', 16],
  ],
  [
    ['2026-01', ['2026-05'], 0, 12],
    ['2026-06', '2027-01', 8],
  ],
])('months to begin in: %o', (around, expected) => {
  const months = openMonthChoices(...around)
  expect([months[0], months.at(-1), months.length]).toEqual(expected)
})
