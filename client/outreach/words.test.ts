/*
 * Pins the exact wording of waits, attempt times and codes from other services, case by case.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { attemptBadge, attemptTime, humanizeCode } from './attempt-words'
import { waitText } from './plans/wait-text'

// The clock is fixed in 2025 because the wording depends on the present year: a date in 2025 is
// shown without its year, one in 2024 with it.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2025-06-01T06:00:00Z') }))
afterEach(() => void vi.useRealTimers())

test.each([
  [0, 'Right away'],
  [59, 'After 59 min'],
  [60, 'After 1 h'],
  [90, 'After 2 h'],
  [1440, 'After 1 day'],
  [2100, 'After 1 day'],
  [2880, 'After 2 days'],
])('a wait of %i minutes reads “%s”', (minutes, text) => expect(waitText(minutes)).toBe(text))

// Text that isn't a time, and empty text, come back unchanged.
test.each([
  ['2025-03-05 00:07', '5 Mar, 12:07 am'],
  ['2024-03-05T13:07:00', '5 Mar 2024, 1:07 pm'],
  ['yesterday', 'yesterday'],
  ['', ''],
])('the time “%s” reads “%s”', (at, text) => expect(attemptTime(at)).toBe(text))

test('what other services tell reads as words', () => {
  expect(humanizeCode('left_voice-mail')).toBe('Left voice mail')
  // The same code reads differently by channel: without one, 'queued' is worded as a call.
  expect([attemptBadge('queued').text, attemptBadge('queued', 'email').text]).toEqual(['Calling…', 'Queued'])
})
