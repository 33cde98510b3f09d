import type { CourseBlock } from './blocks'

/** A course, or an evaluation, which people always check. Without a field its default holds. */
export interface Course {
  /** empty until it's saved */
  id: string
  kind: 'course' | 'evaluation'
  title: string
  titleBn?: string
  summary: string
  /** `all`, or the team that it is for */
  track: string
  /** the hiring job that it is for, and its title then */
  jobId?: string
  jobTitle?: string
  /** per cent */
  passMark: number
  rules: CourseRules
  lessons: CourseLesson[]
  /** who may change it beside those who run training */
  designers: string[]
  status: 'Draft' | 'Published'
  version: number
  /** holds changes that no learner sees yet */
  unpublished?: boolean
  updatedBy: string
  updatedAt: string
  canDesign: boolean
  archived?: boolean
  stats?: { assigned: number; passed: number; pending: number }
  blocks: CourseBlock[]
}

export interface CourseLesson {
  id: string
  t: string
  /** the lessons after it open once it is passed */
  test?: LessonTest
  /** of one that people score on its own: what the later lessons wait for */
  lock?: 'passed' | 'submitted'
  /** earlier ones that open it */
  requires?: string[]
  rules?: LessonRules
}

export interface LessonTest {
  passMark: number
  /** how many of its questions are asked each time; all of them without it */
  draw?: number
}

export type LessonRules = Pick<
  CourseRules,
  'reviewers' | 'minReviewers' | 'passAvg' | 'eachReviewer' | 'maxAttempts'
>

export interface CourseRules {
  /** their manager, both owners, the People reviewer, their buddy */
  reviewers?: 'M' | 'O' | 'A' | 'B' | 'M,O'
  minReviewers?: number
  passAvg?: number
  eachReviewer?: boolean
  noBelow?: number
  /** mock calls that must pass in a row */
  consecutive?: number
  maxAttempts?: number
  cooldownH?: number
  reviewSlaH?: number
  /** working days */
  dueDays?: number
  cert?: CertificateRules
}

export interface CertificateRules {
  off?: boolean
  text?: string
  noScore?: boolean
  noTime?: boolean
}

export const newCourse = (): Course => ({
  ...{ id: '', kind: 'course', title: '', summary: '', track: 'all', passMark: 80, rules: {} },
  lessons: [{ id: 'l1', t: 'Lesson 1' }],
  ...{
    designers: [],
    status: 'Draft',
    version: 0,
    updatedBy: '',
    updatedAt: '',
    canDesign: true,
    blocks: [],
  },
})
