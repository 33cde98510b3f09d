/*
 * Tests the words for a day with the clock held at 02:00 on 2 January in Dhaka, when UTC still has
 * the day before.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { dayWord } from './day-words'

// Each case fakes the clock, which would otherwise leak into later tests.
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
