/*
 * Turns hours after sending into moments, then checks the halfway hour and how the time axis is
 * divided.
 */
import { expect, test } from 'vitest'
import { paceOf } from './report'

const sentAt = '2026-12-01T04:00:00Z'
const after = (hours: number) => new Date(Date.parse(sentAt) + hours * 3_600_000)
const pace = (hours: number[], reached: number, now = after(100)) =>
  paceOf(
    hours.map(hour => after(hour).toISOString()),
    { sentAt, now, reached },
  )

// Hour 90, seen at hour 100, gives a span of 100, rounded up to 120; half of three needs a second
// person. Hour 800 is beyond `SPANS`, so it rounds up to whole days: 816.
test.each([
  { hours: [0.5], reached: 2, half: 0.5, end: 1, steps: 12 },
  { hours: [30, 1], reached: 3, half: 30, end: 48, steps: 12 },
  { hours: [90], reached: 3, half: undefined, end: 120, steps: 10 },
  { hours: [800], reached: 1, half: 800, end: 816, steps: 28 },
])('$hours of $reached people', ({ hours, reached, half, end, steps }) => {
  const { points = [], half: found } = pace(hours, reached) ?? {}
  expect(found).toBe(half)
  // One more than the steps, since hour 0 is a point too.
  expect(points).toHaveLength(steps + 1)
  expect(points.at(-1)).toEqual({ hours: end, share: Math.round((hours.length / reached) * 100) })
})

test('nobody has yet', () => expect(pace([], 3)).toBeUndefined())
