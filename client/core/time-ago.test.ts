/*
 * Checks the words for a moment's age, mostly where rounding tips them over.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { timeAgo } from './time-ago'

afterEach(() => vi.useRealTimers())

// already Friday in Dhaka
test.each([
  ['2026-01-02T02:00:10', 'just now'],
  ['2026-01-02', '2 h ago'],
  ['2026-01-01T19:00:24Z', '1 h ago'],
  ['2026-01-01T19:00:31Z', '59 min ago'],
  ['2025-12-31T08:00:00.000Z', '2 days ago'],
  ['2026-01-01T00:00:00+06:00', 'yesterday'],
  ['soon', ''],
  ['', ''],
])('%s was "%s"', (stamp, words) => {
  // In Dhaka it is 02:00 on 2 January, so that day began two hours ago.
  vi.useFakeTimers({ now: new Date('2026-01-01T20:00:00Z') })
  expect(timeAgo(stamp)).toBe(words)
})
