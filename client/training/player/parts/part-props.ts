/*
 * Props shared by PartView and the views that take answers.
 */
import type { CourseBlock } from '../../../../model/training/blocks'
import type { Player } from '../use-player'

export interface PartProps {
  part: CourseBlock
  player: Player
  readOnly: boolean
}
