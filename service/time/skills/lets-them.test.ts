import { expect, test } from 'vitest'
import { letsThem } from './lets-them'

test.each([
  ['give it to her', true],
  ['ok, let him have it', true],
  ['diye dao', true],
  ['ঠিক আছে দিয়ে দাও', true],
  // that is for somebody else, or something else
  ['give it to Rubel', false],
  ['line 3 er kaj ta diye dao', false],
])('right after somebody’s leave, “%s” grants it: %s', (text, isSo) => {
  expect(letsThem(text.normalize('NFKC'), 'Sumi') !== undefined).toBe(isSo)
  expect(letsThem(text.normalize('NFKC'), undefined)).toBe(undefined)
})
