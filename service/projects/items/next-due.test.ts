/*
 * Checks that nextDue answers a day after today, keeps to month ends and takes no longer for old
 * dates.
 */
import { expect, test } from 'vitest'
import { nextDue } from './next-due'

const TODAY = '2026-12-10'

// Weekly from 3 December falls on today itself, so two steps are taken, to the 17th.
test.each([
  ['', 'daily', '2026-12-11'],
  [TODAY, 'daily', '2026-12-11'],
  ['2026-12-20', 'daily', '2026-12-21'],
  ['2026-12-03', 'weekly', '2026-12-17'],
  ['2026-12-04', 'weekly', '2026-12-11'],
  ['2026-08-31', 'monthly', '2026-12-31'],
  ['2026-01-10', 'monthly', '2027-01-10'],
  ['2026-11-30', 'quarterly', '2027-02-28'],
  ['2024-02-29', 'yearly', '2027-02-28'],
  ['2026-12-31', 'yearly', '2027-12-31'],
] as const)('due on %j and repeating %s, it is due again on %s', (due, repeat, next) => {
  expect(nextDue(due, repeat, TODAY)).toBe(next)
})

// Holds only while steps are computed, not walked.
test('work forgotten for a century is as quick to repeat as any', () => {
  const begun = performance.now()
  for (let day = 10; day < 30; day++) expect(nextDue(`1900-01-${day}`, 'daily', TODAY)).toBe('2026-12-11')
  expect(performance.now() - begun).toBeLessThan(500)
})

test('the end of the month stays its end after February', () => {
  // Without the 31 it would be 28 March.
  expect(nextDue('2027-02-28', 'monthly', '2027-02-28', 31)).toBe('2027-03-31')
})
