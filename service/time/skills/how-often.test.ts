/*
 * Pins down which wordings set a lower limit on a count of days or times, and when such words
 * continue an earlier question. Phrases found by SO_OFTEN go through leastSaid, and onlySoOften
 * either carries the earlier values on or returns nothing.
 */
import { expect, test } from 'vitest'
import { whoIsIn } from './attendance-skills'
import { leastSaid, onlySoOften, SO_OFTEN } from './how-often'

// “More than 3” leaves 3 itself out and gives 4, while “3 days or more” gives 3. A bare “3 times”
// sets no limit, so nothing matches.
test.each([
  ['who was late more than 3 times this month', 4],
  ['who was absent 3 days or more', 3],
  ['late at least two times', 2],
  ['who came late more than once', 2],
  ['ei mashe ke 2 barer beshi late korse', 3],
  ['এই মাসে কে ৩ বারের বেশি দেরি করেছে', 4],
  ['who was late 3 times', undefined],
  ['who was late on 3 december', undefined],
])('“%s” asks for %s days or more', (text, least) => {
  const [often] = SO_OFTEN.exec(text.normalize('NFKC')) ?? []
  expect(often && leastSaid(often)).toBe(least)
})

test.each([
  ['who more than once', true],
  ['and more than 3 times?', true],
  ['ke ke ek barer beshi', true],
  ['একবারের বেশি কে কে', true],
  // a question of its own
  ['who called Jamuna more than once', false],
  ['which of their invoices were sent more than once', false],
])('“%s” after those who were late is about them: %s', (text, isOfThem) => {
  // A text that names its own subject gives undefined here, so none of the earlier values reach
  // it.
  const next = onlySoOften(text.normalize('NFKC'), { when: 'this week', about: 'late', group: 'sewing' })
  expect(next?.values.when).toBe(isOfThem ? 'this week' : undefined)
})

test.each([
  ['how many came in and how many are absent', true],
  ['how many days was rafi absent in december', false],
])('“%s” is about who is there today: %s', (text, isOfToday) => {
  expect(whoIsIn.hears?.(text) !== undefined).toBe(isOfToday)
})
