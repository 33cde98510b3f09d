/*
 * Reads the order of day and month from a whole column, then rewrites each cell by it.
 */
import { expect, test } from 'vitest'
import { dayOrderOf, withDayFirst } from './day-order'

test.each([
  [
    'as people here write',
    ['5/1/2027', '25/12/2026', '2026-11-01'],
    ['5/1/2027', '25/12/2026', '2026-11-01'],
  ],
  ['as Excel with US settings writes', ['1/5/2027', '12/25/2026', ''], ['5/1/2027', '25/12/2026', '']],
  ['in Bangla', ['১/৫/২৭', '১২.২৫.২৬'], ['5/1/27', '25.12.26']],
  [
    'in both ways, so that some days stay open',
    ['1/5/2027', '12/25/2026', '25/12/2026', '6/6/2026', '5 Jan 2027'],
    [undefined, '25/12/2026', '25/12/2026', '6/6/2026', '5 Jan 2027'],
  ],
])('a column of days written %s', (_how, cells, days) => {
  // The order needs all cells first: 1/5/2027 is turned round only because 12/25/2026 stands in
  // the same column.
  const order = dayOrderOf(cells)
  expect(cells.map(cell => withDayFirst(cell, order))).toEqual(days)
})
