/*
 * Shifts one plan, 6 February 2027 at 11:30, by each phrase and compares the wording thenText
 * gives; undefined is expected where no amount is said or the clock would pass midnight.
 */
import { expect, test } from 'vitest'
import { movedBy, thenText } from './moved-by'

const planned = { day: '2027-02-06', time: '11:30' }

test.each([
  ['make it an hour later', '6 Feb at 12:30pm'],
  ['push it half an hour', '6 Feb at 12pm'],
  ['ek ghonta pichiye dao', '6 Feb at 12:30pm'],
  ['আধা ঘণ্টা আগে করো', '6 Feb at 11am'],
  ['make it a day earlier', '5 Feb at 11:30am'],
  ['2 din pichiye dao', '8 Feb at 11:30am'],
  // that would be another day
  ['make it 13 hours later', undefined],
  ['make it 4pm', undefined],
  ['who came an hour late?', undefined],
])('“%s” is then: %s', (text, then) => {
  const moved = movedBy(text.normalize('NFKC'), planned)
  expect(moved && thenText(moved)).toBe(then)
})
