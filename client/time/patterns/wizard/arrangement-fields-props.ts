/*
 * Props shared by the forms for each arrangement; `set` takes just the changed fields.
 */
import type { EditedPattern } from '../../../../model/time/work-pattern'
import type { PatternsBoard } from '../board'

export interface ArrangementFieldsProps {
  board: PatternsBoard
  body: EditedPattern
  set(change: Partial<EditedPattern>): void
}
