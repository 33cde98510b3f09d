/*
 * Checks that withoutEmptyColumns drops a column only when it is zero in every row, and leaves the
 * table whole when all of them are.
 */
import { expect, test } from 'vitest'
import type { PackTable } from '../../../../model/money/packs'
import { poisha } from '../../../../model/poisha'
import { withoutEmptyColumns } from './pack-table'

const table = (columns: string[], ...rows: number[][]): PackTable => ({
  title: 'Owed to us',
  columns,
  rows: rows.map((values, at) => ({
    ...{ key: String(at), label: `Row ${at}`, level: 1, kind: 'line' as const },
    values_p: values.map(poisha),
  })),
})

test('what a pack leaves out is empty, and each figure stays under its own column', () => {
  // '31–60' is 0 in both rows and goes; 'Not yet due' is 0 in the first row but 2 in the second,
  // so it stays.
  const late = table(['Total', 'Not yet due', '31–60', 'Over 90'], [5, 0, 0, 5], [2, 2, 0, 0])
  expect(withoutEmptyColumns(late)).toEqual(table(['Total', 'Not yet due', 'Over 90'], [5, 0, 5], [2, 2, 0]))
  const nothing = table(['Jan 2027'], [0], [0])
  expect(withoutEmptyColumns(nothing)).toEqual(nothing)
})
