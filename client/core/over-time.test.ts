/*
 * Checks where overTime turns from days to months, with three rows on either side of a quarter.
 */
import { expect, test } from 'vitest'
import { overTime } from './over-time'

test('a chart runs by day up to 93 days, and by month beyond', () => {
  const days = [
    { day: '2026-09-02', usd: 1, calls: 2 },
    { day: '2026-09-30', usd: 2, calls: 1 },
    { day: '2026-12-02', usd: 4, calls: 1 },
  ]
  const over = (from: string, to: string) => overTime(days, ['usd', 'calls'], { preset: 'custom', from, to })
  // 92 days lie between the two dates, so counting both ends gives 93 points.
  expect(over('2026-09-01', '2026-12-02').points).toHaveLength(93)
  expect(over('2026-09-01', '2026-12-02').points.slice(0, 2)).toEqual([
    { period: '2026-09-01', usd: 0, calls: 0 },
    { period: '2026-09-02', usd: 1, calls: 2 },
  ])
  // One day more makes 93, over the limit of 92; October and November have no rows and get no
  // point.
  expect(over('2026-09-01', '2026-12-03').points).toEqual([
    { period: '2026-09', usd: 3, calls: 3 },
    { period: '2026-12', usd: 4, calls: 1 },
  ])
})
