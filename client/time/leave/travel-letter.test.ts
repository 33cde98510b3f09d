/*
 * Checks returnDay against a calendar with Friday and Saturday off, one general holiday and one
 * optional one.
 */
import { expect, test } from 'vitest'
import type { TimeBoot } from '../../../model/time/boot'
import { returnDay } from './travel-letter-button'

const holiday = (day: string, kind: string) => ({ day, kind })
const boot = {
  settings: { weeklyOff: [5, 6] },
  holidays: [holiday('2026-12-16', 'general'), holiday('2026-12-21', 'optional')],
} as unknown as TimeBoot

// Leave until Thursday the 17th skips the 18th and 19th; the optional holiday on the 21st is a
// working day.
test.each([
  ['a working day', '2026-12-13', '2026-12-14'],
  ['a holiday', '2026-12-15', '2026-12-17'],
  ['a weekend', '2026-12-17', '2026-12-20'],
  ['an optional holiday', '2026-12-20', '2026-12-21'],
])('people are back at work after %s', (_next, end, back) => {
  expect(returnDay(boot, end)).toBe(back)
})
