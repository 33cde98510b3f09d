/*
 * Checks that partial answers for a five-row list join into one schedule whose cells, leave and
 * groups still point at the right rows. The parts arrive out of order and leave rows 1 and 2
 * missing.
 */
import { expect, test } from 'vitest'
import type { ScheduleData } from '../../../model/time/schedule'
import { indexSchedule } from '../../../model/time/schedule-index'
import { describeCell } from './cell-wording'
import { gridItems } from './grid/grid-items'
import { joinLines } from './join-lines'

test('parts of a long list join with their gaps, in whatever order they come', () => {
  // Each part numbers its own row, cell and leave type from 0, so a join without shifting would
  // mix them up.
  const part = (from: number, name: string, leave: string) =>
    ({
      ...{ days: [{ d: '2026-12-08', off: false }], group: 'team', lines: { from, of: 5 } },
      groups: [
        { label: 'Sewing', n: 2 },
        { label: 'Stores', n: 3 },
      ],
      rows: [{ id: name, name, scope: 'full', c: [0], gs: [0] }],
      cells: [{ k: 'work', w: '09:00-18:00' }],
      spans: [{ r: 0, a: '2026-12-08', b: '2026-12-08', t: 0, st: 'a' }],
      types: [{ name: leave, color: 'sky' }],
      ...{ marks: [], flags: [], pats: [] },
    }) as unknown as ScheduleData
  const parts = [
    part(3, 'Sumi', 'Sick leave'),
    part(0, 'Babul', 'Annual leave'),
    part(4, 'Lipi', 'Sick leave'),
  ]
  const data = joinLines(parts) as ScheduleData
  const index = indexSchedule(data)

  expect([0, 1, 2, 3, 4].map(row => data.rows[row]?.name)).toEqual([
    'Babul',
    undefined,
    undefined,
    'Sumi',
    'Lipi',
  ])
  // All three spans say t: 0, yet they must resolve to different leave names.
  expect([0, 3, 4].map(row => describeCell(index, row, 0).text)).toEqual([
    ...['Annual leave', 'Sick leave', 'Sick leave'],
  ])
  // "Sick leave" comes in two parts but is kept once.
  expect(data.types).toHaveLength(2)
  // keys() also visits the gaps, so missing rows get items. Group 0 is folded and shows only its
  // heading; group 1 lists rows 2, 3 and 4.
  const rows = [...data.rows.keys()]
  expect(
    gridItems(index, rows, new Set([0])).map(item => (item.kind === 'g' ? item.rows : item.row)),
  ).toEqual([...[[0, 1], [2, 3, 4], 2, 3, 4]])
})
