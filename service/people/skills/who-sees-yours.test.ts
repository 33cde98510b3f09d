/*
 * Checks which topic `hears` finds in English and Bangla questions, and that questions about
 * something else give undefined.
 */
import { expect, test } from 'vitest'
import { whoSeesYours } from './who-sees-yours'

test.each([
  ['who can see my salary?', 'pay'],
  ['can everybody see my phone number?', 'contact'],
  ['আমার বেতন কে কে দেখতে পারে?', 'pay'],
  ['can I see my salary?', undefined],
  ['is my salary approved?', undefined],
])('“%s” asks who sees it: %s', (text, what) => {
  expect(whoSeesYours.hears?.(text)).toEqual(what && { what })
})
