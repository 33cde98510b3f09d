import type { PayBasis } from './framework'
import type { GradeCheck } from './grade-check'
import type { LinkedPay } from './linked-pay'
import type { SplitLine } from './split-salary'

export const CHANGE_KINDS = { promotion: 'Promotion', increment: 'Increment' } as const
export type ChangeKind = keyof typeof CHANGE_KINDS

export const CHANGE_STATUSES = ['pending', 'approved', 'declined', 'withdrawn'] as const
export type ChangeStatus = (typeof CHANGE_STATUSES)[number]

/** A promotion or an increment, from its proposal on. */
export interface GradeChange {
  id: string
  kind: ChangeKind
  kindLabel: string
  person: { id: string; name: string }
  from: { level: string }
  to: { level: string }
  /** job title after the change */
  title: string
  effective: string
  /** none where the viewer doesn't see pay, or where none is recorded */
  gross: number | null
  reason: string
  by: string
  status: ChangeStatus
  /** who approved, declined or withdrew it */
  decidedBy: string
  /** why it was declined */
  note: string
  inBand: boolean
  can: { decide: boolean; withdraw: boolean }
}

/** What is asked of a draft: without a level, the one above for a promotion and the same one for an increment. */
export interface ChangeAsked {
  kind: ChangeKind
  level?: string | undefined
  effective: string
  gross: number | null
}

/** A change as it would be, worked out from somebody's grade. */
export interface GradeChangeDraft {
  from: {
    level: string
    title: string
    track: string
    since: string
    gross: number | null
    basic: number | null
  }
  /** none where no level is above */
  to: {
    level: string
    levelTitle: string
    track: string
    rank: number
    of: number
    band: PayBand
  } | null
  levels: { track: string; levels: { code: string; title: string; current: boolean }[] }[]
  /** suggested job title */
  title: string
  /** the entry of their history that it was worked out from */
  seen: string
  /** else the viewer's own step approves it */
  needsApproval: boolean
  pay: GradePay | null
  /** that it takes effect later */
  scheduled: string
  /** what a day in the past leads to */
  backdated: string
  /** what keeps it from being made; empty where nothing does */
  why: string
  /** `own` where it is a text of Hiring › Contracts */
  letter: { name: string; own: boolean }
}

export interface PayBand {
  basis: PayBasis
  min: number | null
  max: number | null
}

/** New pay; the amounts are none where the viewer doesn't see them, or no pay is recorded. */
export interface GradePay {
  gross: number | null
  basic: number | null
  /** a month */
  delta: number | null
  /** none where a percentage would tell the viewer what somebody earns */
  pctUp: number
  inBand: boolean
  /** how it was worked out, in a sentence without its full stop */
  rule: string
  split: SplitLine[]
  linked: LinkedPay | null
  checks: GradeCheck[]
}

export interface ChangeProposal extends ChangeAsked {
  reason: string
  /** empty keeps the suggested one */
  title: string
  /** of the draft on the screen: refused once their grade or pay is another one */
  seen?: string | undefined
}
