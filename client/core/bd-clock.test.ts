/*
 * Checks the wall clock of Bangladesh, the official day for filings, and the texts that tell
 * moments on the person's own device. Fake timers start each test at noon in Dhaka on 31 December
 * 2025, so "tomorrow" also crosses a year. Several settings under test live in modules and outlast
 * a test, hence the resets.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { parseBdDateTime } from '../../model/dates'
import {
  agoText,
  daysUntil,
  dueDateText,
  nowBd,
  setComplianceToday,
  setServerClock,
  whenText,
  whenTextInline,
} from './bd-clock'
import { agoShort, daysAgoText, daysAgoTitle, ownDateTime } from './device-dates'
import { greeting } from './greeting'
import { hourOfDay, setClockFormat } from './own-clock'
import { setZones } from './time-zones'

const at = (time: string) => parseBdDateTime(time) as Date
const set = (moment: string) => vi.setSystemTime(new Date(moment))

beforeEach(() => {
  vi.useFakeTimers()
  set('2025-12-31T12:00:00+06:00')
})
// The service's clock and the official day would otherwise shift the results of the next test.
afterEach(() => {
  setServerClock('')
  setComplianceToday('')
  vi.useRealTimers()
})

test('tells when in relation to now', () => {
  expect(whenText(at('2025-12-31T15:05:00'))).toBe('Today 3:05 pm')
  expect(whenText(at('2026-01-01T09:00:00'))).toBe('Tomorrow 9:00 am')
  expect(whenTextInline(at('2026-01-01T09:00:00'))).toBe('tomorrow 9:00 am')
  expect(whenTextInline(at('2026-01-04T15:05:00'))).toBe('Sun 4 Jan, 3:05 pm')
  // One o'clock is still an hour ahead of noon; future moments are held at 0 minutes.
  expect(agoText(at('2025-12-31T13:00:00'))).toBe('0 min ago')
  // 30 hours are 1,800 minutes, below the 2,880 at which days begin; the next case is exactly
  // 2,880 and gives 2 days.
  expect(agoText(at('2025-12-30T06:00:00'))).toBe('30 h ago')
  expect(agoText(at('2025-12-29T12:00:00'))).toBe('2 days ago')
})

test('tells it on the clock that somebody chose', () => {
  setClockFormat('24')
  expect([whenText(at('2026-01-01T09:00:00')), hourOfDay(21)]).toEqual(['Tomorrow 09:00', '21:00'])
  setClockFormat('')
})

test('greets by the hour in Dhaka', () => {
  // Shadows the outer `at`: this one moves the clock and greets.
  const at = (clock: string) => {
    set(`2025-12-31T${clock}:00+06:00`)
    return greeting()
  }
  expect(['00:00', '11:59', '12:00', '16:59', '17:00'].map(at)).toEqual([
    'Good morning',
    'Good morning',
    'Good afternoon',
    'Good afternoon',
    'Good evening',
  ])
})

test("the service's clock runs on beside a wrong device", () => {
  // Heard at 12:00 by the device, which then moves on to 12:30; the 30 minutes passed are added to
  // 08:00.
  setServerClock('2026-03-03T08:00:00+06:00')
  set('2025-12-31T12:30:00+06:00')
  expect(nowBd()).toEqual(at('2026-03-03T08:30:00'))
  // Text that can't be parsed drops the service's clock, and the device is believed again.
  setServerClock('no time')
  expect(nowBd()).toEqual(at('2025-12-31T12:30:00'))
})

test('counts to a due day from the official one', () => {
  expect(daysUntil('2026-01-02')).toBe(2)
  // Counted from 1 January in place of the device's 31 December, the same due day is one day
  // nearer. The year in the texts below is left out by this day too.
  setComplianceToday('2026-01-01')
  expect(daysUntil('2026-01-02')).toBe(1)
  expect(daysUntil('')).toBe(9999)
  expect(dueDateText('2026-01-04')).toBe('Sun 4 Jan')
  expect(dueDateText('2027-01-04')).toBe('Mon 4 Jan 2027')
  expect(dueDateText('2026-01-04', true)).toBe('Sun 4 Jan 2026')
})

test('tells a moment in the zone that the person chose, else in that of the company', () => {
  // 20:05 UTC is 02:05 the next day in Dhaka, six hours ahead; London in early March is level with
  // UTC.
  expect(ownDateTime('2025-03-03T20:05:00Z')).toBe('Tue 4 Mar, 02:05')
  setZones('Europe/London', 'Asia/Dhaka')
  expect(ownDateTime('2025-03-03T20:05:00Z')).toBe('Mon 3 Mar, 20:05')
  setZones('', 'Asia/Dhaka')
})

test('tells how long ago on the device', () => {
  set('2025-03-03T14:05:00')
  expect(ownDateTime('2025-03-03')).toBe('Mon 3 Mar, 00:00')
  // 26 February is five days back and still counted; 20 February, eleven days back, gets its date.
  expect(['2025-03-03', '2025-03-02', '2025-02-26', '2025-02-20'].map(daysAgoText)).toEqual([
    'today',
    'yesterday',
    '5 days ago',
    '20 Feb',
  ])
  expect(daysAgoTitle('2025-03-02')).toBe('Yesterday')
})

test.each([
  ['2025-03-03T10:00:00', 'now'],
  ['2025-03-03T09:01:00', '59m'],
  ['2025-03-03T04:00:00Z', 'now'],
  ['2025-03-02T12:00:00', '22h'],
  ['2025-03-01T10:00:00', '2d'],
])('%s is %s at ten in Dhaka', (stamp, text) => {
  // Stamps without an offset count as Dhaka time, so 04:00Z and 10:00 are the same moment. 09:01
  // lies 59 minutes and 20 seconds back and is rounded down.
  set('2025-03-03T10:00:20+06:00')
  expect(agoShort(stamp)).toBe(text)
})
