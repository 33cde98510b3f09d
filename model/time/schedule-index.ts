/*
 * Turns the flat lists of a schedule into lookups by row and date. A row number is a place in
 * `data.rows`, and spans, marks, flags and actuals name their person by it as `r`. indexSchedule
 * joins the leave and mark lookups to its own; awayRows needs only the narrower DaysIndex. Days
 * and flags are copied when the index is built, so later additions to those lists go unseen.
 */
import { groupBy } from '../group-by'
import type {
  DayActual,
  ScheduleCell,
  ScheduleData,
  ScheduleMark,
  ScheduleRow,
  ScheduleSpan,
} from './schedule'

/** What people's days are counted by. */
export interface DaysIndex {
  data: Pick<ScheduleData, 'days' | 'flags'> & { rows: Pick<ScheduleRow, 'id' | 'name'>[] }
  /** the leave on a day; an approved one goes first */
  leaveOn(row: number, date: string): ScheduleSpan | undefined
  spansOf(row: number): ScheduleSpan[]
  marksOn(row: number, date: string): ScheduleMark[]
  cell(row: number, day: number): ScheduleCell
}

/** Direct ways into an answer, built once for all views of it. */
export interface ScheduleIndex extends DaysIndex {
  data: ScheduleData
  dayOf: ReadonlyMap<string, number>
  isFlagged(row: number, date: string): boolean
  actualOf(row: number): DayActual | undefined
}

export function indexSchedule(data: ScheduleData): ScheduleIndex {
  const flags = new Set(data.flags.map(({ r, d }) => `${r} ${d}`))
  // Without `actual` this is an empty map, so actualOf gives undefined for everybody.
  const actual = new Map(data.actual?.map(one => [one.r, one]))
  return {
    data,
    dayOf: new Map(data.days.map(({ d }, day) => [d, day])),
    ...indexLeave(data.spans),
    ...indexMarks(data.marks),
    isFlagged: (row, date) => flags.has(`${row} ${date}`),
    actualOf: row => actual.get(row),
    // A row's `c` holds places in `cells`: with `c` as [2, 2, 0], day 1 reads `cells[2]`. The cast
    // hides that a row or day may be missing, which ends in `none`.
    cell: (row, day) => data.cells[data.rows[row]?.c[day] as number] ?? { k: 'none' },
  }
}

export function indexLeave(leave: ScheduleSpan[]): Pick<DaysIndex, 'spansOf' | 'leaveOn'> {
  const spans = groupBy(leave, ({ r }) => r)
  const spansOf = (row: number) => spans.get(row) ?? []
  return {
    spansOf,
    leaveOn(row, date) {
      // Dates compare as text, which works because they are written year first; both end days
      // count as covered.
      const covering = spansOf(row).filter(({ a, b }) => a <= date && date <= b)
      return covering.find(({ st }) => st === 'a') ?? covering[0]
    },
  }
}

export function indexMarks(all: ScheduleMark[]): Pick<DaysIndex, 'marksOn'> {
  const marks = groupBy(all, ({ r }) => r)
  return { marksOn: (row, date) => marks.get(row)?.filter(({ d }) => d === date) ?? [] }
}

const WORK = ['work', 'split', 'flexday']

/** Hours are set for the day. */
export const isWorkDay = ({ k }: ScheduleCell) => WORK.includes(k)
export const isPlannedDay = (cell: ScheduleCell) =>
  isWorkDay(cell) || cell.k === 'flex' || cell.k === 'output'

/** Those with leave, an absence or a check-in to review in the period. */
export const awayRows = ({ data, spansOf, cell }: DaysIndex) => {
  const flagged = new Set(data.flags.map(({ r }) => r))
  // Gives row numbers in ascending order, not the rows themselves.
  return [...data.rows.keys()].filter(
    row =>
      spansOf(row).length > 0 ||
      flagged.has(row) ||
      data.days.some((_, day) => cell(row, day).att === 'absent'),
  )
}
