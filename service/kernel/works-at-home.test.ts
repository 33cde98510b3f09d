/*
 * Runs sentences in Bangla, romanised Bangla and English through the matcher; questions, a message
 * to pass on and work that merely waits at home must come out false.
 */
import { expect, test } from 'vitest'
import { worksAtHome } from './works-at-home'

test.each([
  ['kalke office theke na, basha theke kaj korbo', true],
  ['কাল অফিসে আসব না, বাসা থেকে কাজ করব', true],
  ["i won't come to the office tomorrow, i'll work from home", true],
  ['wfh today', true],
  ['who is working from home today', false],
  ['tell imran i work from home tomorrow', false],
  ['basha theke kaj korle hajira kivabe dibo', false],
  ['kal ashbo na, basha te kaj ache', false],
])('“%s” says that they work at home: %s', (text, isSaid) => {
  expect(worksAtHome(text)).toBe(isSaid)
})
