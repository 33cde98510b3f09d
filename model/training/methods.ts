import type { OnboardingPlan, PlanStep, StepToReview } from '../journeys/plan'
import type { FileData } from '../kernel/files'
import type { Traits } from '../traits'
import type { CourseBlock } from './blocks'
import type { Certificate, CertificateRow, CertificateSettings } from './certificate'
import type { Course, CourseRules } from './course'
import type { AssignmentState, CourseProgress, CourseView, PartAnswer, TestResult } from './progress'
import type { ReviewDecision, ReviewQueueItem, ReviewWork } from './review'

export interface TrainingMethods
  extends CourseMethods,
    GivingMethods,
    LearningMethods,
    ScoringMethods,
    CertificateMethods {}

export const trainingTraits = {
  'training.courses': 'read',
  'training.jobs': 'read',
  'training.holders': 'read',
  'training.me': 'read',
  'training.mine': 'read',
  'training.queue': 'read',
  'training.reviewItem': 'read',
  'cert.view': 'read',
  'cert.list': 'read',
  'cert.pdf': 'read',
  'cert.settings': 'read',
  'cert.check': 'read',
  'cert.check.pdf': 'read',
} as const satisfies Traits<TrainingMethods>

interface CertificateMethods {
  'cert.view'(certificate: string): Certificate
  /** without an id the caller's own */
  'cert.list'(person: string): { certificates: CertificateRow[] }
  'cert.pdf'(certificate: string): FileData
  /** for anybody, by the number as it was typed */
  'cert.check'(number: string): Certificate
  'cert.check.pdf'(number: string): FileData
  'cert.revoke'(certificate: string, revoked: boolean, reason: string): Certificate
  'cert.settings'(): CertificateSettings
  /** pictures as base64; a saved one stays where nothing is sent for it, unless it's named in `without` */
  'cert.settings.save'(
    signer: Pick<CertificateSettings, 'name' | 'title' | 'typed'> & { without: ('sig' | 'mark')[] },
    sig: string,
    mark: string,
  ): CertificateSettings
}

interface CourseMethods {
  'training.courses'(): CourseList
  /** with an assignment, as its learner has it; else the draft for those who build it, and what is published for others */
  'training.course.get'(course: string, assignment: string): CourseView
  /** an empty id makes a new one; a fix also reaches those who are part-way */
  'training.course.save'(
    course: CourseSave,
    blocks: CourseBlock[],
    publish: boolean,
    unused: false,
    fix: boolean,
  ): { course: Course }
  'training.course.archive'(course: string, archived: boolean): void
  'training.course.delete'(course: string): void
  'training.jobs'(): { jobs: { id: string; title: string; status: string }[] }
  /** the managers who may build courses, all of them */
  'training.designers'(people: string[]): void
}

/** What its designers write; `updatedAt` tells which copy they had. */
export type CourseSave = Omit<
  Course,
  | 'blocks'
  | 'designers'
  | 'status'
  | 'version'
  | 'unpublished'
  | 'updatedBy'
  | 'canDesign'
  | 'archived'
  | 'stats'
>

interface GivingMethods {
  /** with the id of the assignment where only one person got it */
  'training.assign'(asked: Giving): { assigned: number; id?: string }
  'training.holders'(course: string): CourseHolder[]
  'training.unassign'(assignment: string): void
  'training.assignment.due'(assignment: string, day: string): { due: string }
  'training.attempt.grant'(assignment: string, lesson: string, note: string): void
}

interface LearningMethods {
  'training.me'(): OwnTraining
  /** the courses alone, without looking for what waits for the caller's score */
  'training.mine'(): OwnLearning
  'training.answer'(assignment: string, block: string, answer: PartAnswer): CourseProgress
  'training.checkpoint'(assignment: string, lesson: string): TestResult
  'training.lesson.submit'(assignment: string, lesson: string): CourseProgress
  'training.submit'(assignment: string): CourseProgress
}

interface ScoringMethods {
  'training.queue'(): { items: (ReviewQueueItem | StepToReview)[] }
  'training.reviewItem'(assignment: string, lesson: string): ReviewWork
  'training.review'(assignment: string, decision: ReviewDecision): void
}

export interface CourseList {
  courses: CourseSummary[]
  canCreate: boolean
  /** ids of the managers who may build courses */
  designers: string[]
  /** who could be among them, for those who choose */
  managers: { id: string; name: string; jobTitle: string }[]
}

export interface CourseSummary
  extends Pick<Course, 'id' | 'title' | 'kind' | 'status' | 'track' | 'passMark' | 'canDesign'> {
  archived: boolean
  jobTitle: string
  rules: CourseRules
  stats?: { assigned: number; passed: number; pending: number }
}

/** Whom a course is given to: some people, a function, or everybody of a title. */
export interface Giving {
  courseId: string
  /** a day, or empty */
  due: string
  pids?: string[] | undefined
  fn?: string | undefined
  title?: string | undefined
}

export interface CourseHolder {
  id: string
  person: string
  name: string
  status: AssignmentState
  score: number | null
  due: string
  fromPlan: boolean
  assignedBy: string
  /** lessons whose tries are used up */
  coaching: { lessonId: string; t: string }[]
  canGrant: boolean
  canChange: boolean
  attempts: number
  startedAt: string
  /** its number, once they passed */
  certificate: string
}

/** What the caller was given to learn, and how much waits for their score. */
export interface OwnTraining extends OwnLearning {
  reviewCount: number
}

export interface OwnLearning {
  /** their own first weeks, until they are over */
  plan?: OnboardingPlan
  /** what of it they can do now, the most urgent first */
  next: PlanStep[]
  assignments: CourseAssignment[]
}

export interface CourseAssignment {
  id: string
  courseId: string
  /** its title */
  course: string
  kind: Course['kind']
  status: AssignmentState
  due: string
  score: number | null
  /** a step of their plan gave it */
  planTask?: true
}
