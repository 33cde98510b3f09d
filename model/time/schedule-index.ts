import { groupBy } from '../group-by'
import type { DayActual, ScheduleCell, ScheduleData, ScheduleMark, ScheduleSpan } from './schedule'

/** Direct ways into an answer, built once for all views of it. */
export interface ScheduleIndex {
  data: ScheduleData
  dayOf: ReadonlyMap<string, number>
  /** the leave on a day; an approved one goes first */
  leaveOn(row: number, date: string): ScheduleSpan | undefined
  spansOf(row: number): ScheduleSpan[]
  marksOn(row: number, date: string): ScheduleMark[]
  isFlagged(row: number, date: string): boolean
  actualOf(row: number): DayActual | undefined
  cell(row: number, day: number): ScheduleCell
}

export function indexSchedule(data: ScheduleData): ScheduleIndex {
  const spans = groupBy(data.spans, ({ r }) => r)
  const marks = groupBy(data.marks, ({ r, d }) => `${r} ${d}`)
  const flags = new Set(data.flags.map(({ r, d }) => `${r} ${d}`))
  const actual = new Map(data.actual?.map(one => [one.r, one]))
  const spansOf = (row: number) => spans.get(row) ?? []
  return {
    data,
    dayOf: new Map(data.days.map(({ d }, day) => [d, day])),
    spansOf,
    leaveOn(row, date) {
      const covering = spansOf(row).filter(({ a, b }) => a <= date && date <= b)
      return covering.find(({ st }) => st === 'a') ?? covering[0]
    },
    marksOn: (row, date) => marks.get(`${row} ${date}`) ?? [],
    isFlagged: (row, date) => flags.has(`${row} ${date}`),
    actualOf: row => actual.get(row),
    cell: (row, day) => data.cells[data.rows[row]?.c[day] as number] ?? { k: 'none' },
  }
}

const WORK = ['work', 'split', 'flexday']

/** Hours are set for the day. */
export const isWorkDay = ({ k }: ScheduleCell) => WORK.includes(k)
export const isPlannedDay = (cell: ScheduleCell) =>
  isWorkDay(cell) || cell.k === 'flex' || cell.k === 'output'

/** Those with leave, an absence or a check-in to review in the period. */
export const awayRows = ({ data, spansOf }: ScheduleIndex) => {
  const flagged = new Set(data.flags.map(({ r }) => r))
  return [...data.rows.keys()].filter(
    row =>
      spansOf(row).length > 0 ||
      flagged.has(row) ||
      data.rows[row]?.c.some(cell => data.cells[cell]?.att === 'absent'),
  )
}
