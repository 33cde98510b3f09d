import type { Course } from '../../../model/training/course'
import { GIVES_COURSES, RUNS_TRAINING } from '../../../model/training/rights'
import type { ReadCall } from '../../kernel/call'
import { refuseUnseen } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'

/** A course as it is being built. What learners see of it is its published edition. */
export interface StoredCourse
  extends Omit<Course, 'id' | 'canDesign' | 'stats' | 'archived' | 'unpublished' | 'updatedBy'> {
  archived: boolean
  unpublished: boolean
  /** id of a person */
  updatedBy: string
}

export const Courses = kind<StoredCourse>('course', {
  area: 'training',
  seenBy: call => (hasRight(call, GIVES_COURSES) ? {} : { designers: { has: call.me.id } }),
  columns: ['status', 'archived', 'title'],
  lists: ['designers'],
  indexes: [['title'], ['archived', 'title']],
  foundBy: { texts: ['title', 'titleBn', 'summary'], asHeard: true },
})

/** A published version: it never changes, as people are in the middle of it. */
export interface CourseEdition
  extends Pick<Course, 'kind' | 'title' | 'summary' | 'passMark' | 'rules' | 'lessons' | 'blocks'> {
  course: string
  version: number
  jobTitle: string
  track: string
}

export const Editions = kind<CourseEdition>('course_edition', {
  area: null,
  seenBy: call => (hasRight(call, GIVES_COURSES) ? {} : { any: [] }),
  columns: ['course'],
  indexes: [['course']],
})

export const editionId = (course: string, version: number) => `${course}.${version}`
export const editionOf = (call: ReadCall, course: string, version: number) =>
  call.records(Editions).get(editionId(course, version)) ?? refuseUnseen()

interface StoredDesigners {
  /** managers who may build courses beside those who run training */
  designers: string[]
}

const TrainingSettings = kind<StoredDesigners>('training_settings', {
  area: 'training',
  seenBy: call => (hasRight(call, GIVES_COURSES) ? {} : { any: [] }),
})
export const trainingSettings = single(TrainingSettings, 'settings', { designers: [] })
export { TrainingSettings }

/** Whether the caller starts courses: those who run training, and the managers whom they named. */
export const mayBuild = (call: ReadCall) =>
  hasRight(call, RUNS_TRAINING) ||
  (hasRight(call, GIVES_COURSES) && trainingSettings.get(call).designers.includes(call.me.id))

export const mayDesign = (call: ReadCall, { designers }: Pick<StoredCourse, 'designers'>) =>
  hasRight(call, RUNS_TRAINING) || designers.includes(call.me.id)
