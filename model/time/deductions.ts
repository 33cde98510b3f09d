import type { Page, PageAsked } from '../page'

/** Time taken off one day's worked hours, with its reason, as one viewer sees it. */
export interface Deduction {
  id: string
  personId: string
  name: string
  day: string
  minutes: number
  /** all that was left of the day */
  wholeDay: boolean
  reason: string
  status: DeductionStatus
  requestedBy: string
  requestedAt: string
  decidedBy: string
  decidedAt: string
  declineReason: string
  withdrawnBy: string
  withdrawnAt: string
  withdrawReason: string
  /** what the person answered */
  theirSide: string
  can: { approve: boolean; decline: boolean; withdraw: boolean; reply: boolean }
}
export type DeductionStatus = 'pending' | 'approved' | 'declined' | 'withdrawn'

/** What one person's day allows. */
export interface DeductionContext {
  personId: string
  name: string
  day: string
  workedMin: number
  deductedMin: number
  leftMin: number
  /** at once, after an owner's approval, or not at all */
  mode: 'now' | 'owner' | ''
  /** why not */
  why: string
  items: Deduction[]
}

export interface NewDeduction {
  personId: string
  day: string
  wholeDay?: boolean | undefined
  minutes?: number | undefined
  reason: string
  reviewId?: string | undefined
}

export interface DeductionMethods {
  'time.deductions.context'(person: string, day: string): DeductionContext
  'time.deductions.list'(
    filter: PageAsked & { personId?: string | undefined; status?: DeductionStatus[] | undefined },
  ): Page<Deduction>
  'time.deductions.get'(id: string): Deduction
  'time.deductions.add'(deduction: NewDeduction): Deduction
  /** with `undo`, nobody hears of it before these seconds have passed */
  'time.deductions.approve'(id: string, options?: { undo?: boolean }): Deduction & { undoSeconds: number }
  'time.deductions.undo'(id: string): void
  'time.deductions.decline'(id: string, reason: string): Deduction
  'time.deductions.withdraw'(id: string, reason: string): Deduction
  'time.deductions.reply'(id: string, text: string): Deduction
}
