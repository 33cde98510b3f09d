/*
 * Checks that weekdays and months get capitals, but "may" and "march" only beside a day's number,
 * and web names and tags never.
 */
import { expect, test } from 'vitest'
import { withDayCapitals } from './day-capitals'

test.each([
  ['closed on friday 1 january', 'closed on Friday 1 January'],
  ['from 3 may to march 5th', 'from 3 May to March 5th'],
  ['you may march on, see www.friday.com and #monday', 'you may march on, see www.friday.com and #monday'],
])('“%s” is written “%s”', (typed, written) => {
  expect(withDayCapitals(typed)).toBe(written)
})
