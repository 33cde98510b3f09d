/*
 * Checks that reasonIn takes the reason out of a request for leave, without the day said beside
 * it, and finds none where only the time is told.
 */
import { expect, test } from 'vitest'
import { reasonIn } from './reasons'

test.each([
  ['shonibar cheler school e jaite hobe, oi din chuti lagbe', 'cheler school e jaite hobe'],
  ['রবিবার ছেলের স্কুলে যেতে হবে, ছুটি লাগবে', 'ছেলের স্কুলে যেতে হবে'],
  ["sunday is my brother's wedding, i want leave that day", "my brother's wedding"],
  ['my landlord is coming on monday so i need the day off', 'my landlord is coming'],
  ['gramer bari jabo 10 theke 12 tarikh, chuti lagbe', 'gramer bari jabo'],
  ['shombar bank e jete hobe oi din casual chuti dao', 'bank e jete hobe'],
  // when, and how long
  ['robibar theke 3 din, chuti lagbe', undefined],
  ['sunday the whole day, i need leave', undefined],
])('“%s” says why: %s', (said, why) => {
  // The reason is cut from the normalized text, so the expected words need the same form.
  expect(reasonIn(said.normalize('NFKC'))).toBe(why?.normalize('NFKC'))
})
