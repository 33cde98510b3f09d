import type { Course } from './course'

const ASSIGNMENT_STATES = [
  'Assigned',
  'In progress',
  'Pending review',
  'Passed',
  'Sent back',
  'Failed',
  'Needs coaching',
] as const
export type AssignmentState = (typeof ASSIGNMENT_STATES)[number]

/** In these, nothing can be answered any more. */
const CLOSED: AssignmentState[] = ['Passed', 'Pending review', 'Needs coaching']
export const isClosed = (status: AssignmentState) => CLOSED.includes(status)

/** What somebody gives for a part of a course; picks are the places of the answers as they were shown. */
export interface PartAnswer {
  picks?: number[]
  /** of the question that they were picked in */
  draw?: string
  text?: string
  /** a recording as it is sent: the service answers its link */
  b64?: string
  mime?: string
  seconds?: number
  url?: string
  /** who played the other side of a mock call */
  with?: string
  note?: string
  seen?: true
  /** the largest share of a video that was seen */
  watched?: number
}

export interface CourseView {
  course: Course
  /** absent where somebody only looks */
  progress?: CourseProgress
}

export interface CourseProgress {
  assignment: {
    id: string
    status: AssignmentState
    score: number | null
    attempts: number
    note: string
  }
  answers: Record<string, { answer: PartAnswer; at: string }>
  /** right answers by place, once they may be known */
  keys: Record<string, { ok: number[]; why: string[] }>
  checkpoints: Record<string, LessonCheckpoint>
  /** lessons that may not be opened yet */
  locked: string[]
  lessons: LessonState[]
  mocks: MockLog[]
  reviews: { id: string; reviewer: string; note: string }[]
  /** the number of the certificate, or empty */
  cert: string
}

export type LessonStatus = '' | 'submitted' | 'passed' | 'needs coaching' | 'sent back' | 'failed'

export interface LessonCheckpoint {
  passed: boolean
  score: number | null
  tries: number
  at: string
  status: LessonStatus
}

export interface LessonState {
  id: string
  t: string
  /** a plain one, a test, or one that people score */
  kind: 'lesson' | 'test' | 'scored'
  passed: boolean
  status: LessonStatus
  score: number | null
  tries: number
  /** absent where there is no limit */
  triesLeft?: number | undefined
  passMark?: number | undefined
  reviewers?: number | undefined
  expectedBy: string
  cooldownUntil: string
  locked: boolean
  requires: string[]
  reviewLessons: string[]
  note: string
}

export interface MockLog {
  id: string
  answer: { with: string; note: string }
  at: string
  status: 'Pending review' | 'Passed' | 'Not yet'
}

export interface TestResult {
  progress: CourseProgress
  /** its questions are drawn anew for another try */
  course: Course
  passed: boolean
  score: number
  passMark: number
  /** how many answers weren't right; never which */
  wrong: number
  mustKnowMissed: number
  /** titles of lessons to read again */
  reviewLessons: string[]
  triesLeft?: number | undefined
}
