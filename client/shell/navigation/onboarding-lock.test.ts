/*
 * Runs a table of pages through `onboardingAllows`, locked and unlocked; `timesheet` stays shut
 * although `time` is open, because a prefix counts only with its dot.
 */
import { expect, test } from 'vitest'
import { onboardingAllows } from './onboarding-lock'

test.each([
  ['time.leave', true],
  ['people.me', true],
  ['people.directory', false],
  ['timesheet', false],
  ['training.course', true],
  ['training.board', false],
])('a joiner may open %s: %s', (page, open) => {
  expect(onboardingAllows(page, { locked: true })).toBe(open)
  expect(onboardingAllows(page, { locked: false })).toBe(true)
})
