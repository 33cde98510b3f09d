import type { CostAllocation } from '../../../model/payroll/pay-profile'
import type { PayChange, PayHistoryEntry } from '../../../model/payroll/payroll-run'
import type { BonusKind, PayHead } from '../../../model/payroll/salary-line'
import type { SheetLine } from '../../../model/payroll/salary-month'
import { kind } from '../../kernel/store/kind'
import type { Sealed } from '../../kernel/store/seal'
import type { PaidAs } from '../profiles/paid-as'

/** A month's sheet on its way to approval; one that was voided keeps its place, and the next save begins another. */
export interface StoredRun {
  month: string
  run: number
  status: 'draft' | 'reopened' | 'approved' | 'void'
  /** the company's change in which its pay last changed: an approval names the one it has seen */
  changedIn: number
  version: number
  /** what was known of everybody's pay by then is settled with it */
  filledAt: string
  /** when it was saved first: what sheets of other months had settled by then isn't on it; earlier versions don't tell */
  savedAt?: string
  /** the company's change up to which people's days were known with it; earlier versions don't tell */
  daysKnownIn?: number
  /** ids of all who changed what stands in it */
  preparedBy: string[]
  /** opened again as somebody else had approved it: the next change is what needs another pair of eyes, whoever prepared the rest */
  isReviewed?: boolean
  /** who last asked for its approval; forgotten once it has one */
  asked?: { by: string; at: string }
  approved?: { by: string; at: string; alone: boolean }
  reopened?: { by: string; at: string; why: string }
  /** of a month that was opened again, or voided before: whether what was approved until then had gone out at that moment */
  wasPaid?: {
    yes: boolean
    at: string
    /** by the books or its task, not by whoever was asked; and whether that one had said otherwise */
    isProven?: boolean
    isCorrected?: boolean
  }
  /** who had been paid, and stands on it no more */
  takenOff?: ({ profile: string; name: string } & HeldBefore)[]
  /**
   * who was taken off it with a line that had settled days or earlier months, lent them something or kept it back: sheets that
   * were made between these moments went by that
   */
  settledUntil?: {
    profile: string
    from: string
    to: string
    /** the earlier months that it paid */
    paidFor?: string[]
    lent?: number
    kept?: number
  }[]
  voided?: { by: string; at: string; why: string; wasPaid?: StoredRun['wasPaid'] }
  /** its eTDS files, among the documents */
  files?: { document: string; at: string; isOutdated?: boolean }
  /** of an earlier version, which left it to people to take back pay for days, or to add it for who stayed after all */
  leavesDays?: true
}

export const Runs = kind<StoredRun>('pay_run', {
  area: 'payroll',
  columns: ['month', 'status'],
  indexes: [['month'], ['status', 'month']],
  outlives: true,
  upgrades: [run => ({ ...run, leavesDays: true })],
})

type Typed = 'name' | 'comment' | 'threshold' | 'invested' | 'start'
type Brought =
  | 'attendance'
  | 'arrears'
  | 'recovery'
  | 'overpaid'
  | 'loanBack'
  | 'loanBefore'
  | 'paidApart'
  | 'festival'
  | 'part'
  | 'raised'
  | 'incentive'

export interface StoredLine extends Pick<SheetLine, Typed | Brought>, Fixed {
  run: string
  month: string
  profile: string
  /** when it was worked out, where the next month's sheet had been made without it */
  addedAt?: string
  /** when they were added to a sheet that was saved before: what others had settled by then isn't on it */
  savedAt?: string
  /** of a run that was voided: it counts nowhere */
  isVoid: boolean
  tin: Sealed | null
  tinShown: string
  amounts: Record<PayHead, number>
  tax: number
  /** as it was saved; earlier versions don't tell */
  isTaxSuggested?: boolean
  employeePf: number
  loan: number
  bonusSplit: Partial<Record<BonusKind, number>>
  fundSplit?: { gf: number }
  /** all heads, for sums over months */
  total: number
  /** of a month that was opened again: what its last approval said of somebody who was paid otherwise since */
  before?: ApprovedBefore
  /** the same of its newest approval: it counts once the month is open again */
  opened?: ApprovedBefore & { version: number; isPaidOut?: boolean }
}

/** What an approval fixes of a line. */
interface Fixed {
  net?: number | undefined
  alloc?: CostAllocation['alloc'] | undefined
  /** what of the company's contribution went to the gratuity fund */
  gratuity?: number | undefined
  paidAs?: PaidAs | undefined
  /** of somebody who had been paid before, as the month was opened again or voided: that, with what this approval adds */
  paid?: number | undefined
  /** the day of the approval; months that were approved earlier keep none */
  fixedOn?: string | undefined
}

interface ApprovedBefore extends HeldBefore {
  /** what could be put right, as it stood when the month was opened */
  says: string
}

/** What an earlier approval said of somebody. */
export interface HeldBefore {
  fixed: Fixed
  /** what they have of the month in all, if that had gone out */
  inAll?: number | undefined
}

export const Lines = kind<StoredLine>('pay_line', {
  area: 'payroll',
  columns: ['run', 'month', 'profile', 'isVoid', 'total', 'tax', 'bonusSplit.adv', 'paidApart.amount'],
  indexes: [
    ['run'],
    ['profile', 'isVoid', 'month'],
    // what a year came to is added up from these alone
    ['isVoid', 'month', 'profile', 'total', 'tax', 'bonusSplit.adv', 'paidApart.amount'],
    ['paidApart.amount', 'month'],
  ],
  outlives: true,
  personal: ['name', 'tin', 'tinShown', 'paidAs', 'before', 'opened'],
  upgrades: [
    ({ a, cm, thr, inv, pfe, bs, fs, att, arr, rec, fest, paidAs, ...line }) => ({
      ...line,
      ...{ amounts: a, comment: cm, threshold: thr, invested: inv, employeePf: pfe, bonusSplit: bs },
      ...{ fundSplit: fs, attendance: att, arrears: arr, recovery: rec, festival: fest },
      ...(paidAs && {
        paidAs: {
          ...{ designation: paidAs.desig, bank: paidAs.bank },
          ...{ account: paidAs.acct, accountShown: paidAs.acctShown },
        },
      }),
    }),
  ],
})

/**
 * Sheets whose lines count nowhere, whatever each of them says, by the id of their run: some of a new one are still to be
 * written, or some of a voided one to be marked.
 */
export const UncountedSheets = kind<{ month: string }>('pay_sheet_coming', { area: null })

export interface StoredHistory {
  month: string
  run: number
  action: PayHistoryEntry['action']
  by: string
  at: string
  reason: string
  self?: boolean
  changes: PayChange[]
  /** id of the run with whose first save it was written */
  sheet?: string
  /** holds no more than changes of that save, which are too many for one record */
  isPart?: true
}

export const History = kind<StoredHistory>('pay_history', {
  area: 'payroll',
  columns: ['month', 'at'],
  indexes: [['month', 'at']],
  outlives: true,
})
