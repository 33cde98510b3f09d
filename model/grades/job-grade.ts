import type { LegalFloor } from './framework'
import type { PayBand } from './grade-change'
import type { GradeCheck } from './grade-check'
import type { SplitLine } from './split-salary'

/** The level on which a job's hire starts, and what they are offered. */
export interface JobGrade {
  /** counts its changes: only what was seen is checked */
  rev: number
  /** none while the company has no grades */
  framework: { name: string; legal: boolean } | null
  levels: { name: string; levels: { code: string; title: string; floor: LegalFloor | null }[] }[]
  /** codes of the lowest and the highest level, the same for a job on one; empty without a grade */
  from: string
  to: string
  /** a month, on the basis of the band */
  offer: number | null
  /** why it is outside the band */
  reason: string
  band: PayBand | null
  split: { lines: SplitLine[] } | null
  checks: GradeCheck[]
  outOfBand: boolean
  /** who found the reason good */
  reviewed: { by: string } | null
  can: { review: boolean }
  probationMonths: number | null
  /** days */
  noticeEmployee: number | null
  noticeEmployer: number | null
  /** false where the viewer doesn't see bands */
  amounts: boolean
}

export interface JobGradeMethods {
  'grades.job.get'(job: string): JobGrade
  /** an offer outside the band needs a reason, which owners and People admins check */
  'grades.job.set'(job: string, grade: Pick<JobGrade, 'from' | 'to' | 'offer' | 'reason'>): JobGrade
  /** `rev` is that of the grade that was seen */
  'grades.job.review'(job: string, rev: number): JobGrade
}
