import type { ScheduleIndex } from '../../../model/time/schedule-index'
import type { ShownSchedule } from './use-shown-schedule'

export interface ViewProps {
  index: ScheduleIndex
  rows: number[]
  shown: ShownSchedule
  /** of another schedule than the one that is shown, where its rows aren't those of `index` */
  onOpenCell(row: number, date: string, of?: ScheduleIndex): void
}
