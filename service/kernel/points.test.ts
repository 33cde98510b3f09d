/*
 * Checks the last line `pointsOf` gives, at its limit of 20 records and beyond it.
 */
import { expect, test } from 'vitest'
import { pointsOf } from './points'

test('what there is no room for is counted, also what was never read', () => {
  const items = Array.from({ length: 25 }, (_, place) => place + 1)
  const lastOf = (...args: Parameters<typeof pointsOf<number>>) => pointsOf(...args).at(-1)
  expect(lastOf(items.slice(0, 20), String, 'Chat')).toBe('- 20')
  expect(lastOf(items, String, 'Chat')).toBe('- and 5 more in Chat')
  // The given total counts, not the 25 items: 900 - 20 shown = 880.
  expect(lastOf(items, String, 'Chat', 900)).toBe('- and 880 more in Chat')
})
