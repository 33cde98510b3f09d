import { expect, test } from 'vitest'
import { leastSaid, SO_OFTEN } from './how-often'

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
