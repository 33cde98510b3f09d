import type { CourseBlock } from './blocks'
import type { CourseRules } from './course'
import type { LineScores } from './marking'

/** Something that waits for the caller's judgement. */
export interface ReviewQueueItem {
  /** of the assignment */
  id: string
  kind: 'assignment' | 'mock' | 'lesson'
  name: string
  pid: string
  /** of the course */
  title: string
  lesson: string
  lessonTitle: string
  since: string
  expectedBy: string
  overdue: boolean
  waitedH: number
  assignment: { attempts: number }
}

export interface ReviewWork {
  assignment: { id: string }
  attempt: number
  blocks: CourseBlock[]
  answers: ReviewedAnswer[]
  reviews: { scores: LineScores & { _attempt: number } }[]
  rules: CourseRules
  lesson?: { id: string; t: string; state: { tries: number; extra: number } }
}

export interface ReviewedAnswer {
  id: string
  blockId: string
  attempt: number
  at: string
  status: 'Pending review' | 'Passed' | 'Not yet' | ''
  /** of a question that is marked automatically */
  auto?: boolean
  /** link of a recording */
  audio?: string
  answer: { text?: string; seconds?: number; with?: string; note?: string }
}

export interface ReviewDecision {
  decision: 'score' | 'pass' | 'fail'
  scores: LineScores
  /** one thing done well, and one to change */
  well: string
  change: string
  note?: string | undefined
  lesson?: string | undefined
  /** of the mock call that is judged */
  answerId?: string | undefined
}
