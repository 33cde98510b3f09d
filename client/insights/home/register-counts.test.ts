/*
 * Pins the one overlap in the register counts with a person in each of eight statuses.
 */
import { expect, test } from 'vitest'
import { countRegister } from './register-counts'

// Working is 8 less the off, holiday and full leave, so 5.
test("half a day's leave counts as away and as working, a day off as neither", () => {
  const worked = { present: 1, late: 1, half: 1, absent: 1 }
  expect(countRegister({ ...worked, leave: 1, half_leave: 1, off: 1, holiday: 1 })).toEqual({
    in: 3,
    late: 1,
    away: 2,
    working: 5,
  })
})
