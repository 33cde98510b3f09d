import type { ScheduleIndex } from '../../../../model/time/schedule-index'

/** A line of the grid: a group's heading, or a person, who may stand under several. */
export type GridItem =
  | { kind: 'g'; group: number; label: string; rows: number[]; open: boolean }
  | { kind: 'r'; row: number; key: string }

export function gridItems({ data }: ScheduleIndex, shown: number[], folded: ReadonlySet<number>): GridItem[] {
  if (data.group === 'none' || data.groups.length < 2)
    return shown.map(row => ({ kind: 'r', row, key: String(row) }))
  let next = 0
  return data.groups.flatMap(({ label, n }, group) => {
    // the lines of a long list stand one group after the other, also those that aren't there yet
    const rows = data.lines
      ? shown.slice(next, next + n)
      : shown.filter(row => data.rows[row]?.gs.includes(group))
    next += n
    if (!rows.length) return []
    const open = !folded.has(group)
    const people = rows.map(row => ({ kind: 'r' as const, row, key: `${row}-${group}` }))
    return [{ kind: 'g' as const, group, label, rows, open }, ...(open ? people : [])]
  })
}
