import type { Page } from '../page'
import type { ChangeKind, GradeChange, PayBand } from './grade-change'
import type { GradeCheck } from './grade-check'
import type { LinkedPay } from './linked-pay'
import type { SplitLine } from './split-salary'

/** Where somebody stands on the ladder, and how they came there. */
export interface PersonGrade {
  person: { id: string; name: string; startDate: string }
  /** the entry in force */
  current: { level: string; title: string; reasonLabel: string; effective: string } | null
  level: LevelPlace | null
  /** only for those who may see this person's pay, and once some is recorded */
  money?: GradeMoney | undefined
  can: { edit: boolean; promote: boolean }
  pending: GradeChange | null
  checks: GradeCheck[]
  /** newest first, so that what is still to come stands above the entry in force */
  history: GradeEntry[]
  removed: RemovedGradeEntry[]
}

/** A level's place in its track. */
export interface LevelPlace {
  track: string
  /** from 1, the most junior */
  rank: number
  of: number
  /** the track's place in the framework, which picks its colour */
  tone: number
  band: PayBand
}

/** A grade as a row of a list shows it. */
export interface ListedGrade extends Omit<LevelPlace, 'band'> {
  level: string
  title: string
}

export interface GradeMoney {
  split: { gross: number; basic: number; lines: SplitLine[] }
  /** where the amounts were read */
  from: 'salary' | 'grade'
  linked: LinkedPay
}

export interface GradeEntry {
  id: string
  level: string
  title: string
  reason: GradeReason
  reasonLabel: string
  effective: string
  gross: number | null
  basic: number | null
  by: string
  note: string
  /** a letter about it lies in their record */
  letter: boolean
  upcoming: boolean
  /** other pay was decided since, or set in Salary: this won't be paid */
  isReplaced?: boolean
}

/** The entry by which somebody is paid on a day. */
export const payEntryOn = (day: string, history: GradeEntry[]) =>
  history.find(({ effective, gross, isReplaced }) => gross && !isReplaced && effective <= day)

/** What they earned a month on a day that is over: what was set in Salary is known for now alone. */
export const grossThen = (day: string, { money, history }: Pick<PersonGrade, 'money' | 'history'>) =>
  money?.from === 'grade' ? payEntryOn(day, history)?.gross : undefined

export interface RemovedGradeEntry extends GradeEntry {
  removed: { by: string; at: string; why: string }
}

/** Why somebody's grade or pay changed. */
export const GRADE_REASONS = {
  hire: 'Hired',
  promotion: 'Promotion',
  increment: 'Increment',
  regrade: 'Regrade',
  demotion: 'Demotion',
  wage_board: 'Wage board revision',
  correction: 'Correction',
} as const
export type GradeReason = keyof typeof GRADE_REASONS

/** Other entries correct something, or take pay back. */
const RAISES: ReadonlySet<GradeReason> = new Set(['promotion', 'increment', 'wage_board'])
export const isRaise = ({ reason }: Pick<GradeEntry, 'reason'>) => RAISES.has(reason)

/** What somebody got in some time; without any, for whoever works here. */
export interface PersonRaises {
  id: string
  name: string
  startDate: string
  /** newest first */
  raises: Pick<GradeEntry, 'reason' | 'reasonLabel' | 'level' | 'effective'>[]
}

/** An entry as it is recorded by hand. */
export interface GradeRecording {
  level: string
  reason: GradeReason
  /** empty means today */
  effective: string
  gross: number | null
  note: string
}

export interface LevelPeople {
  level: string
  people: Page<LevelPerson>
  /** the one above in its track */
  next: { code: string } | null
}

export interface LevelPerson {
  id: string
  name: string
  title: string
  reasonLabel: string
  since: string
  gross: number | null
  /** the sort of change that waits for them */
  pending: ChangeKind | null
  canPromote: boolean
}
