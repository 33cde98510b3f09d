/*
 * Checks which short replies, right after somebody's leave was told, are taken as granting it or
 * as asking who decides, and that similar words about other people or matters are not.
 */
import { expect, test } from 'vitest'
import { letsThem, whoLetsThem } from './lets-them'

test.each([
  ['give it to her', true],
  ['ok, let him have it', true],
  ['diye dao', true],
  ['tahole diye dao', true],
  ['ঠিক আছে দিয়ে দাও', true],
  // that is for somebody else, or something else
  ['give it to Rubel', false],
  ['line 3 er kaj ta diye dao', false],
])('right after somebody’s leave, “%s” grants it: %s', (text, isSo) => {
  // The patterns are in NFKC, so the text must be too: “দিয়ে” can be typed with two different
  // code sequences for য়.
  expect(letsThem(text.normalize('NFKC'), 'Sumi') !== undefined).toBe(isSo)
  expect(letsThem(text.normalize('NFKC'), undefined)).toBe(undefined)
})

test.each([
  ['who has to approve it', true],
  ['ke approve korbe?', true],
  ['কে করবে?', true],
  ['who approves the salaries?', false],
  ['ke ke korbe', false],
])('right after somebody’s leave, “%s” asks who decides it: %s', (text, isSo) => {
  expect(whoLetsThem(text.normalize('NFKC'), 'Babul') !== undefined).toBe(isSo)
})
