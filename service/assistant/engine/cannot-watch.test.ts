import { expect, test } from 'vitest'
import { asksToWatch } from './cannot-watch'

test.each([
  ['let me know when jahanara comes', true],
  ['notify me once my leave is approved', true],
  ['জাহানারা আসলে আমাকে জানাইও', true],
  ['beton hole amake janaben', true],
  ['না করলে মনে করিয়ে দাও', true],
  ["remind sumi if she hasn't finished the course", true],
  // these ask for something that is known now
  ['let me know when the meeting is', false],
  ['let me know how many are off', false],
  ['tell rubel to let me know when the buyer comes', false],
  ['rubel ke bolo, buyer ashle amake janaio', false],
  ['remind sumi to ask if she has finished', false],
  ['jahanara ashle oke bolo dekha korte', false],
])('“%s” asks to be told of it later: %s', (text, isSo) => {
  expect(asksToWatch(text)).toBe(isSo)
})
