/*
 * Pins down which wishes, in English and Bangla, wait for something to happen, with near misses
 * beside them that must not match.
 */
import { expect, test } from 'vitest'
import { asksToWatch, remindsOnceSo } from './cannot-watch'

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

test.each([
  ['remind me when nusrat is back that the belt must be changed', true],
  ['nusrat apa ashle mone koraiyen belt bodlano lagbe', true],
  ['remind me when i am back to change the belt', false],
  ['remind me on sunday to ask when she is back', false],
])('“%s” is a reminder for when something is so: %s', (text, isSo) => {
  expect(remindsOnceSo(text)).toBe(isSo)
})
