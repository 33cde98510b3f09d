/*
 * Checks how a typed year end and a day give the date up to which accounts go.
 */
import { expect, test } from 'vitest'
import { bookView } from './book-view'
import { lastAccountsEnd, lastYearEnd } from './company-facts'
import { testBook } from './decisions/testing'

// A blank falls back to 30 June, a year end on the day itself doesn't count yet, and 31 June
// becomes the month's last day.
test.each([
  ['31 December', '2026-01-15', '2025-12-31'],
  ['', '2026-06-30', '2025-06-30'],
  ['30 June', '2026-07-01', '2026-06-30'],
  ['March 31', '2026-03-05', '2025-03-31'],
  ['31 June', '2026-07-05', '2026-06-30'],
])('the last year end before a day: %s, on %s', (yearEnd, date, expected) => {
  const company = { ...testBook().company, yearEnd }
  expect(lastYearEnd(bookView(testBook({ company }), date), date)).toBe(expected)
})

test('no accounts are of a year before the company', () => {
  const company = { ...testBook().company, incorporated: '2026-07-01', yearEnd: '30 June' }
  const endOn = (day: string) => lastAccountsEnd(bookView(testBook({ company }), day), day)
  // In April 2027 the last year end is 2026-06-30, a day before incorporation, hence empty.
  expect([endOn('2027-04-27'), endOn('2027-09-10')]).toEqual(['', '2027-06-30'])
})
