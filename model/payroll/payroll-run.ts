import type { FileData } from '../kernel/files'
import type { Poisha } from '../poisha'
import type { CostAllocation } from './pay-profile'
import type { BonusKind } from './salary-line'

/** Where a month stands between its first save and its approval. */
export interface PayrollRun {
  status: 'none' | 'draft' | 'reopened' | 'approved' | 'void'
  /** its place among the month's runs, from 1 */
  run: number
  /** grows with every change: an approval names the one it has seen */
  seq: number
  can: RunRights
  blockers: RunBlocker[]
  /** as long as the month isn't approved: what the books have as its salaries already */
  accrued?: AccruedSalaries
  /** whom it would pay less than they got of it already, before it was opened again or voided */
  less?: { name: string; amount: number }[]
  /** where the company usually pays its contribution; empty until somebody said */
  fundsKind: FundKind | ''
  totals: { people: number; gross: number; cash: number; tax: number; net: number; pfe: number; loan: number }
  depts: { id: string; name: string }[]
  approvedBy?: string
  approvedAt?: string
  /** by whoever prepared it, because nobody else has access */
  selfApproved?: boolean
  version: number
  reopenedBy?: string
  reopenedAt?: string
  reopenReason?: string
  voidedBy?: string
  voidedAt?: string
  voidReason?: string
  voids: VoidedRun[]
}

export interface AccruedSalaries {
  amount: Poisha
  /** the numbers of the journals that say so */
  entries: string[]
}

export interface RunRights {
  allowed: boolean
  /** why not, otherwise */
  why: string
  /** who else may, as people read it */
  others: string
  self: boolean
  ask: boolean
  reopen: boolean
  void: boolean
}

/** Provident or gratuity. */
export type FundKind = 'pf' | 'gf'

/** What must be answered before a month can be approved. */
export interface RunBlocker {
  kind: 'person' | 'bonus' | 'funds' | 'dept'
  emp: string
  name: string
  /** who they may be, typed into Salary as they were: both would be paid */
  colleagues?: { id: string; name: string }[]
  /** who bears their pay by now; unknown of somebody without a profile */
  dept?: CostAllocation
}

export interface RunAnswer {
  id: string
  /** the colleague who they are, or `others` for none of those who were named */
  person?: string | undefined
  bonusSplit?: Partial<Record<BonusKind, number>> | undefined
  fundSplit?: { gf: number } | undefined
  /** bears their pay from now on */
  dept?: string | undefined
}

export interface VoidedRun {
  run: number
  reason: string
  by: string
  at: string
  lines: { name: string; total: number; tax: number }[]
}

export interface BankFile extends FileData {
  /** how many have no account to pay to */
  unpaid: number
}

export interface PayHistoryEntry {
  id: string
  by: string
  action: 'save' | 'classify' | 'approve' | 'reopen' | 'void' | 'request' | 'files'
  self?: boolean
  run: number
  at: string
  reason: string
  changes: PayChange[]
}

/** Only what differs; without `before` a line was added, without `after` it went. */
export interface PayChange {
  name: string
  tin?: boolean
  before?: Record<string, string | number>
  after?: Record<string, string | number>
}
