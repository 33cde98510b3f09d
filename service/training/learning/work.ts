import type { LessonStatus, MockLog } from '../../../model/training/progress'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { seenTraining } from '../sight'

/** What somebody did in a course that they were given; its id is the assignment's. */
export interface StoredWork {
  person: string
  /** by the id of the part */
  answers: Record<string, StoredPartAnswer>
  /** by the id of the lesson, once it was sent in or its test taken */
  lessons: Record<string, LessonRun>
  mocks: (Omit<MockLog, 'answer'> & { answer: MockLog['answer'] })[]
  /** ids of the questions whose right answers they know, as the course was sent in with them */
  marked?: string[]
}

export interface StoredPartAnswer {
  /** ids of the answers that were picked */
  picks?: string[]
  text?: string
  /** of a recording */
  file?: string
  seconds?: number
  seen?: true
  watched?: number
  at: string
}

export interface LessonRun {
  passed: boolean
  score: number | null
  tries: number
  /** granted on top of what the rules allow */
  extra: number
  status: LessonStatus
  at: string
  expectedBy: string
  cooldownUntil: string
  note: string
  /** ids of lessons to read again */
  again: string[]
}

export const Work = kind<StoredWork>('course_work', {
  area: null,
  about: 'person',
  seenBy: seenTraining,
  columns: ['person'],
  indexes: [['person']],
})

export const NO_RUN: LessonRun = {
  ...{ passed: false, score: null, tries: 0, extra: 0, status: '', at: '', expectedBy: '' },
  ...{ cooldownUntil: '', note: '', again: [] },
}

export const workOf = (call: ReadCall, assignment: string): Omit<StoredWork, 'person'> =>
  call.records(Work).get(assignment) ?? { answers: {}, lessons: {}, mocks: [] }
