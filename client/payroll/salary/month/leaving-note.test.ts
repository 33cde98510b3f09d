/*
 * Checks how much of a bonus the note counts towards what is due to somebody who leaves.
 */
import { expect, test } from 'vitest'
import { blankSalaryLine } from '../working-line'
import { leavingNote } from './leaving-note'

const line = {
  ...blankSalaryLine(),
  leaver: { day: '2027-03-15', dues: ['৳2,06,400 of gratuity for 8 full years'] },
}
const due = 'Last day 15 Mar: ৳2,06,400 of gratuity for 8 full years to settle'

// What is said to be for something else comes off first: 231600 less a `fest` of 25200 leaves
// 206400, and 25200 less 25200 leaves nothing to mention. `other` doesn't come off.
test.each([
  ['', {}, `${due} as well`],
  ['206400', {}, `${due}, with ৳2,06,400 in Bonus so far`],
  ['206400', { other: 206_400 }, `${due}, with ৳2,06,400 in Bonus so far`],
  ['231600', { fest: '25200' }, `${due}, with ৳2,06,400 in Bonus so far`],
  ['25200', { fest: 25_200 }, `${due} as well`],
])('with a bonus of “%s”, of it %j, what is due is noted as “%s”', (bonus, bonusSplit, note) => {
  expect(leavingNote({ ...line, amounts: { ...line.amounts, bonus }, bonusSplit })).toBe(note)
})

// 7,500 of bonus less 7,500 of arrears leaves 0.
test('what a bonus owes for earlier months settles nothing that is due to whoever leaves', () => {
  const arrears = { amount: 7_500, text: '৳7,500 owed' }
  expect(leavingNote({ ...line, amounts: { ...line.amounts, bonus: 7_500 }, arrears })).toBe(`${due} as well`)
})
