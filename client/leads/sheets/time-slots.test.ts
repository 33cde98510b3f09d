/*
 * Pins down the edges of the time slots: which times are still offered, which day and part of it
 * open first, and how close two meetings may lie. Each case passes its own `now`, so the real
 * clock plays no part.
 */
import { expect, test } from 'vitest'
import { clockText } from '../../../model/dates'
import { clashAt, firstDay, firstPart, slotsOf } from './time-slots'

/**
 * Slots are built and read in UTC, so the Z puts these clock times on the same scale.
 */
const at = (clock: string) => new Date(`2026-12-24T${clock}:00Z`)

test('a time is offered while it is more than five minutes away', () => {
  // Part 1 is the afternoon. At 14:24 the limit is 14:29, so 14:30 still counts; at 14:25 the
  // limit is 14:30 itself, which isn't later than the limit, so 15:00 comes first.
  const first = (clock: string) => clockText(slotsOf('call', 1, '2026-12-24', at(clock))[0] as Date)
  expect(first('14:24')).toBe('2:30 pm')
  expect(first('14:25')).toBe('3:00 pm')
  expect(first('14:26')).toBe('3:00 pm')
})

// The last call slot is 21:00 and the last demo slot 23:30. Ten minutes after 20:50 is just 21:00,
// which still counts as today; a minute later it doesn't.
test.each([
  ['call', '20:50', '2026-12-24'],
  ['call', '20:51', '2026-12-25'],
  ['demo', '23:20', '2026-12-24'],
  ['demo', '23:21', '2026-12-25'],
] as const)('choosing a %s at %s begins on %s', (kind, clock, day) =>
  expect(firstDay(kind, at(clock))).toBe(day),
)

test('the day opens where a time is likely', () => {
  expect(firstPart('demo', '2026-12-24', at('06:00'))).toBe(0)
  expect(firstPart('demo', '2026-12-24', at('16:55'))).toBe(2)
  // Ten minutes later it is already the next day, so the last part is taken instead of that day's
  // morning.
  expect(firstPart('demo', '2026-12-24', at('23:55'))).toBe(3)
  expect(firstPart('demo', '2026-12-25', at('16:55'))).toBe(1)
  expect(firstPart('call', '2026-12-25', at('16:55'))).toBe(0)
  expect(firstPart('call', '2026-12-24', at('09:00'), at('18:10'))).toBe(2)
})

// 14:15 is exactly 45 minutes before the booked 15:00 and passes, while 14:30 is only 30 minutes
// away and clashes.
test('meetings lie at least 45 minutes apart', () => {
  const booked = [{ at: at('15:00') }]
  const clashes = ['14:00', '14:15', '14:30', '15:00', '15:30', '15:45', '16:00'].filter(clock =>
    clashAt(at(clock), booked),
  )
  expect(clashes).toEqual(['14:30', '15:00', '15:30'])
})
