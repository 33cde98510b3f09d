import type { RichDoc } from '../rich/rich-doc'
import type { JobContract } from './job-contract'
import type { JobStep } from './steps'

const JOB_STATES = ['draft', 'open', 'paused', 'closed'] as const
export type JobState = (typeof JOB_STATES)[number]

/** A job as its editor works on it and sends it back whole. */
export interface JobContent {
  title: string
  /** of the role library that it was filled from, or empty */
  roleId: string
  /** the team that the hire joins */
  fn: string
  /** how its page's address ends; earlier ones keep working */
  slug: string
  location: string
  workType: string
  /** the last day for applications, or empty */
  closesOn: string
  /** whole taka a month */
  salaryMin: number | null
  salaryMax: number | null
  salaryShow: boolean
  /** who decides on its applicants */
  managerId: string
  reviewers: string[]
  /** the description's plain text */
  about: string
  aboutDoc: RichDoc
  form: JobQuestion[]
  steps: JobStep[]
  review: ReviewRules
  settings: JobSettings
}

export interface Job extends JobContent {
  id: string
  /** counts its saves: one from an older copy is refused */
  rev: number
  archived: boolean
  status: JobState
  applications: number
  /** whether whoever asked may change it */
  canEdit: boolean
  managerName: string
  /** of its public page */
  url: string
  createdBy: string
  createdAt: string
  updatedAt: string
  publishedAt: string
}

export const QUESTION_KINDS = {
  cv: { label: 'CV', hint: 'PDF or Word, up to 5 MB' },
  text: { label: 'Short answer', hint: 'One line' },
  long: { label: 'Long answer', hint: 'A few sentences' },
  phone: { label: 'Phone', hint: 'Bangladesh mobile' },
  select: { label: 'Dropdown', hint: 'Pick one' },
  multi: { label: 'Checkboxes', hint: 'Pick several' },
  yesno: { label: 'Yes / No', hint: 'A switch' },
  number: { label: 'Number', hint: 'Years, salary, age' },
  date: { label: 'Date', hint: 'e.g. can start on' },
  link: { label: 'Link', hint: 'Portfolio, LinkedIn' },
  file: { label: 'File', hint: 'Any document' },
} as const
export type QuestionKind = keyof typeof QUESTION_KINDS

export const isFileQuestion = (kind: QuestionKind) => kind === 'cv' || kind === 'file'

export interface JobQuestion {
  id: string
  kind: QuestionKind
  label: string
  required: boolean
  help?: string
  options?: string[]
  /** the same in Bangla, where a job came with it */
  bn?: string
  /** kept from reviewers until the application is decided */
  blind?: true
  /** only for owners, People admins and the hiring manager */
  hrOnly?: true
  rules?: QuestionRule[]
  /** how jobs once kept their only rule */
  knockout?: QuestionRule
}

export interface QuestionRule {
  /** `empty`, `yes`, `<1`, a choice, `any:a|b`, `none:a|b` */
  when: string
  /** only marks the application, and never turns anybody down */
  flag?: true
  reason: string
  note?: string
}

export interface ReviewRules {
  criteria: RubricCriterion[]
  blind: boolean
  minReviewers: number
  /** of 100, twenty for each point of the rubric */
  passScore: number
}

export interface RubricCriterion {
  id: string
  t: string
  /** what a 1, a 3 and a 5 look like */
  anchors: [string, string, string]
}

/** What doesn't apply is absent; switches stay as false. */
export interface JobSettings {
  /** whom the hire reports to, where that isn't the hiring manager */
  reportsTo?: string[]
  formIntro?: string
  formIntroBn?: string
  /** whoever is knocked out or scores too low is turned down after a day */
  autoReject?: boolean
  autoPassMark?: number
  aiPolicy?: 'none' | 'spelling' | 'declared'
  minAge?: number
  /** tries for recordings */
  attempts?: number
  askGender?: boolean
  oneAttempt?: boolean
  tabSwitchLog?: boolean
  deadlineDays?: number
  contract?: JobContract
  onboarding?: { courses: string[]; planId?: string }
}

export const WORK_TYPES = {
  'full-time': 'Full-time',
  'part-time': 'Part-time',
  contract: 'Contract',
  internship: 'Internship',
  commission: 'Commission only',
} as const

/** The employment type in People of whoever is hired for it. */
export const EMPLOYED_AS: Record<string, string> = {
  'full-time': 'Full-time',
  'part-time': 'Part-time',
  contract: 'Fixed-term contract',
  internship: 'Intern / apprentice',
  commission: 'Commission-based',
} satisfies Record<keyof typeof WORK_TYPES, string>

export const workTypeLabel = (key: string) => (WORK_TYPES as Record<string, string>)[key] ?? key

export const DEFAULT_TRIES = 2
export const DEFAULT_MIN_AGE = 18
