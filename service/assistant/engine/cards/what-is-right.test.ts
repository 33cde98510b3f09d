/*
 * Pins down what `rightIn` keeps of a text that takes something back, and that it gives an empty
 * string for one that doesn't.
 */
import { expect, test } from 'vitest'
import { comparable } from '../reading/read-words'
import { rightIn } from './what-is-right'

test.each([
  ['sry sat', 'sat'],
  ['sat sry', 'sat'],
  ['*sat', 'sat'],
  ['sorry saturday, tomorrow is friday', 'saturday'],
  ['na shonibar, kal to shukrobar', 'shonibar'],
  ['5:30*', '5:30'],
  ['01711000001 sry', '01711000001'],
  ['bhul, sonibar', 'sonibar'],
  ['ভুল, শনিবার', 'শনিবার'],
  ['vul hoise 7tay', '7tay'],
  ['na bolo 11 tay', '11 tay'],
  // a wish, a reason and a text with stars take nothing back
  ['bhul attendance thik koro', ''],
  ['vul kore check out kori nai', ''],
  ['late sorry', ''],
  ['bolo 11 tarikh ke ke chutite', ''],
  ['**urgent**', ''],
])('of “%s”, “%s” is right', (typed, right) => {
  // Both sides go through `comparable`, as `isCorrection` does before it calls `rightIn`.
  expect(rightIn(comparable(typed))).toBe(comparable(right))
})
