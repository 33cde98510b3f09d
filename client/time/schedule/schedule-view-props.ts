/*
 * Declares the props of a schedule view: the index, its row numbers, the shown state and a
 * callback that opens a cell by row and date.
 */
import type { ScheduleIndex } from '../../../model/time/schedule-index'
import type { ShownSchedule } from './use-shown-schedule'

export interface ScheduleViewProps {
  index: ScheduleIndex
  rows: number[]
  shown: ShownSchedule
  onOpenCell(row: number, date: string): void
}
