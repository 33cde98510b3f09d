import { expect, test } from 'vitest'
import { companyWeekStart } from './work-week'

// closed on Fridays, so that weeks start on Saturdays, and from Wednesday the 11th on Saturdays as well
const weeks = { weeklyOff: [5, 6], formerWeeks: [{ to: '2026-03-10', weeklyOff: [5] }] }

test.each([
  ['before the change', '2026-03-06', '2026-02-28'],
  ['of the change, which ends as it began', '2026-03-13', '2026-03-07'],
  ['left over until the new first weekday', '2026-03-14', '2026-03-14'],
  ['after it', '2026-03-21', '2026-03-15'],
])('the week %s: %s is in that of %s', (_what, day, start) =>
  expect(companyWeekStart(weeks, day)).toBe(start),
)
