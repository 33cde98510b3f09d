/*
 * Splits the rows of a day into lists by the kind describeCell gives them, so lists and cell
 * wording agree, and collects the day's marks beside them.
 */
import type { ScheduleMark } from '../../../../model/time/schedule'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { type CellWording, describeCell } from '../cell-wording'

/**
 * A kind without an entry counts as working. That is why "out" must be tested before the lookup.
 */
const SECTIONS: Partial<
  Record<CellWording['kind'], 'away' | 'absent' | 'requested' | 'off' | 'unscheduled'>
> = {
  leave: 'away',
  absent: 'absent',
  req: 'requested',
  off: 'off',
  hol: 'off',
  none: 'unscheduled',
}

/** The people of a day by what they do; who isn't here yet or any more is in no list. */
export function groupDayPeople(index: ScheduleIndex, rows: number[], day: number) {
  const people: Record<'away' | 'absent' | 'requested' | 'working' | 'off' | 'unscheduled', number[]> = {
    away: [],
    absent: [],
    requested: [],
    working: [],
    off: [],
    unscheduled: [],
  }
  for (const row of rows) {
    const { kind } = describeCell(index, row, day)
    if (kind !== 'out') people[SECTIONS[kind] ?? 'working'].push(row)
  }
  const startOf = (row: number) => index.cell(row, day).w || '~'
  const nameOf = (row: number) => index.data.rows[row]?.name ?? ''
  // Hours are compared as whole text: "09:00-17:00" comes before "09:00-18:00", and names decide
  // between equal hours. The sort changes the new list, not the caller's rows.
  people.working.sort(
    (one, other) => startOf(one).localeCompare(startOf(other)) || nameOf(one).localeCompare(nameOf(other)),
  )
  const date = index.data.days[day]?.d ?? ''
  // Built from all rows, including those in no list.
  const celebrations: { row: number; mark: ScheduleMark }[] = rows.flatMap(row =>
    index
      .marksOn(row, date)
      .filter(({ k }) => k !== 'last')
      .map(mark => ({ row, mark })),
  )
  return { ...people, celebrations }
}
