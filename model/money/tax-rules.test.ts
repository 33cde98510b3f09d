/*
 * Checks that typed percentages become whole basis points, Bengali digits included, and that
 * decimal commas, blanks and rates above 100 give undefined.
 */
import { expect, test } from 'vitest'
import { readPercent } from './tax-rules'

test.each([
  ['7.5', 750],
  [' 7.5 % ', 750],
  ['৭.৫%', 750],
  ['0', 0],
  ['7,5', undefined],
  ['150', undefined],
  ['', undefined],
])('the rate “%s” reads as %s basis points', (typed, basisPoints) => {
  expect(readPercent(typed)).toBe(basisPoints)
})
