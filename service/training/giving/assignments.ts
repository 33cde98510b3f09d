import type { AssignmentState } from '../../../model/training/progress'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { seenTraining } from '../sight'

/** A course that somebody was given, in the version in which they take it. */
export interface Assignment {
  course: string
  version: number
  /** a fix that came while a reviewer had their answers: theirs once these come back */
  fix?: number | undefined
  person: string
  status: AssignmentState
  score: number | null
  /** how often the course as a whole was sent in */
  attempts: number
  /** granted on top of what the course allows */
  extra: number
  /** a day, or empty */
  due: string
  assignedBy: string
  assignedAt: string
  /** a step of their onboarding plan gave it */
  fromPlan?: true | undefined
  startedAt: string
  passedAt: string
  /** what a reviewer said when they sent it back */
  note: string
  /** no earlier can it be sent in again */
  cooldownUntil: string
  /** taken back; what they did is kept */
  removedAt: string
  /** number of the certificate */
  certificate: string
  /** it was withdrawn: they can be given the course anew */
  isVoid?: boolean
}

export const Assignments = kind<Assignment>('course_assignment', {
  area: 'training',
  scoped: true,
  about: 'person',
  seenBy: seenTraining,
  columns: ['course', 'person', 'status', 'removedAt', 'due', 'passedAt'],
  indexes: [['course', 'removedAt', 'status'], ['person', 'removedAt'], ['passedAt']],
})

/** How many have a course, passed it, and wait for a reviewer. */
export function holdersCount(call: ReadCall, course: string) {
  const states = call.records(Assignments).totals(['status'], { where: { course, removedAt: '' } })
  const count = (...wanted: AssignmentState[]) =>
    states.reduce(
      (sum, { status, count }) => sum + (wanted.includes(status as AssignmentState) ? count : 0),
      0,
    )
  return {
    assigned: states.reduce((sum, { count }) => sum + count, 0),
    passed: count('Passed'),
    pending: count('Pending review'),
  }
}
