import type { LineScores } from '../../../model/training/marking'
import { kind } from '../../kernel/store/kind'
import { seenTraining } from '../sight'

/** What one reviewer makes of one try. */
interface CourseReview {
  assignment: string
  person: string
  /** of a lesson that is scored by itself, or empty */
  lesson: string
  attempt: number
  reviewer: string
  scores: LineScores
  /** sent back, whatever others say */
  isSentBack: boolean
  well: string
  change: string
  note: string
  at: string
}

export const CourseReviews = kind<CourseReview>('course_review', {
  area: null,
  about: 'person',
  seenBy: seenTraining,
  columns: ['assignment', 'person', 'at'],
  indexes: [['assignment', 'at'], ['person']],
})

/** Something that waits for a reviewer: a course or a lesson that was sent in, or mock calls to judge. */
export interface Waiting {
  assignment: string
  person: string
  course: string
  kind: 'assignment' | 'lesson' | 'mock'
  lesson: string
  since: string
  expectedBy: string
}

export const ToScore = kind<Waiting>('course_to_score', {
  area: 'training',
  about: 'person',
  seenBy: seenTraining,
  columns: ['assignment', 'person', 'since'],
  indexes: [['assignment'], ['person', 'since'], ['since']],
})

export const toScoreId = (assignment: string, what: string) => `${assignment} ${what}`
