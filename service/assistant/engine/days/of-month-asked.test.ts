/*
 * Joins an answer to a month already named and reads the result as days, with a clock in December
 * 2026 so that a day taken from the wrong month shows.
 */
import { expect, test } from 'vitest'
import { weekStart } from '../../../../model/dates'
import { comparable } from '../reading/read-words'
import type { Clock } from './named-days'
import { goingOnWith } from './of-month-asked'
import { daysIn, oneAfterAnother } from './read-days'

/** A Thursday */
const clock: Clock = { today: '2026-12-24', weekStart: day => weekStart(day, 6), isOpen: () => true }

// A row without a third value expects a single day.
test.each([
  ['from the 14th', '2027-03-14'],
  ['7 tarikh theke', '2027-03-07'],
  ['১৪ থেকে ১৬', '2027-03-14', '2027-03-16'],
  ['the 4th and 5th', '2027-03-04', '2027-03-05'],
  ['from the 4th to the 6th', '2027-03-04', '2027-03-06'],
  ['10 ar 11', '2027-03-10', '2027-03-11'],
  ['the first week', '2027-03-01', '2027-03-07'],
  ['no, 14 april', '2027-04-14'],
  // none of its days yet
  ['sunday', '2027-03-01', '2027-03-31'],
])('asked which days in March, “%s” is of that month', (answer, from, to = from) => {
  // "from the 14th" becomes "from 14 March 2027" before it is read.
  const text = comparable(goingOnWith('in March 2027', answer))
  expect(oneAfterAnother(text, daysIn(text, clock))[0]).toMatchObject({ from, to })
})
