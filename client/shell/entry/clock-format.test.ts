/*
 * Checks the installed clock through `momentTime` and `momentDay`. The patch stays in place across
 * the tests, while clock and zone are put back after each.
 */
import { afterEach, expect, test } from 'vitest'
import { momentDay, momentTime } from '../../core/device-dates'
import { setClockFormat } from '../../core/own-clock'
import { setZones } from '../../core/time-zones'
import { installClockFormat } from './clock-format'

installClockFormat()
afterEach(() => {
  setClockFormat('')
  setZones('', 'Asia/Dhaka')
})

// Dhaka is six hours ahead of UTC, so 06:05Z and 09:05Z are 12:05 and 15:05 there.
test.each([
  ['', '12:05 pm', '3:05 pm'],
  ['12', '12:05 pm', '3:05 pm'],
  ['24', '12:05', '15:05'],
])('times are told on the clock that somebody chose: %j', (clock, noon, afternoon) => {
  setClockFormat(clock)
  const times = ['2026-12-01T06:05:00Z', '2026-12-01T09:05:00Z'].map(momentTime)
  expect(times).toEqual([noon, afternoon])
})

test('a moment is told in the zone that somebody chose, with the day it is there', () => {
  setZones('America/New_York', 'Asia/Dhaka')
  // New York is five hours behind UTC in December, so 02:30 becomes 21:30 of the day before.
  const moment = '2026-12-01T02:30:00Z'
  expect([momentDay(moment), momentTime(moment)]).toEqual(['2026-11-30', '9:30 pm'])
})
