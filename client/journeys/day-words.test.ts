import { afterEach, expect, test, vi } from 'vitest'
import { dayWord, timeAgo } from './day-words'

afterEach(() => vi.useRealTimers())

// already Friday in Dhaka
const now = () => vi.useFakeTimers({ now: new Date('2026-01-01T20:00:00Z') })

test.each([
  ['2026-01-02', 'today'],
  ['2026-01-03', 'tomorrow'],
  ['2026-01-01', 'yesterday'],
  ['2026-01-12', 'Mon 12 Jan'],
  ['2025-12-23', 'Tue 23 Dec (10 days ago)'],
  ['', ''],
])('%s is "%s"', (day, word) => {
  now()
  expect(dayWord(day)).toBe(word)
})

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
  now()
  expect(timeAgo(stamp)).toBe(words)
})
