/*
 * Runs each sample text through both clocks and through no choice at all: just the matching clock
 * may change it, the other two must return it untouched.
 */
import { expect, test } from 'vitest'
import { timesOnClock } from './clock'

// FULL_HOURS needs :00 at both ends, so 9:30–18:00 falls to TIME_OF_DAY, which keeps the minutes:
// 6:00 pm.
test.each([
  ['Sat–Thu 9:00–18:00, 1h break', 'Sat–Thu 9 am–6 pm, 1h break'],
  ['9:30–18:00', '9:30 am–6:00 pm'],
  ['In at 00:10, 25 min after the start', 'In at 12:10 am, 25 min after the start'],
  ['Noon is 12:00', 'Noon is 12:00 pm'],
  ['2026-12-01T09:00:00+06:00, 40:20 and 1:2', '2026-12-01T09:00:00+06:00, 40:20 and 1:2'],
])('%s reads %s', (text, on12) => {
  expect([timesOnClock(text, '12'), timesOnClock(text, '24'), timesOnClock(text, '')]).toEqual([
    on12,
    text,
    text,
  ])
})

test.each([
  ['Tomorrow 9:00 am, calls 9 am to 9 pm', 'Tomorrow 09:00, calls 09:00 to 21:00'],
  ['12:05 am, 12 pm and 3:05pm', '00:05, 12:00 and 15:05'],
  ['I am 9, 13 pm, ৳1,200 am', 'I am 9, 13 pm, ৳1,200 am'],
])('%s reads %s', (text, on24) => {
  expect([timesOnClock(text, '24'), timesOnClock(text, '12'), timesOnClock(text, '')]).toEqual([
    on24,
    text,
    text,
  ])
})
