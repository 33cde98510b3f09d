/*
 * Checks that departmentsText and departmentsIn undo each other, for one department printed
 * without a percentage and for several, with a comma inside a name.
 */
import { expect, test } from 'vitest'
import { departmentsIn, departmentsText } from './departments-text'

test.each([
  [[['Sales', 10_000]]],
  [
    [
      ['Cutting, finishing', 2_550],
      ['Stores', 7_450],
    ],
  ],
] as const)('the departments of %j are read back from their text', shares => {
  const alloc = shares.map(([name, bp]) => ({ id: name, name, bp }))
  expect(departmentsIn(departmentsText(alloc))).toEqual(alloc.map(({ name, bp }) => ({ name, bp })))
})
