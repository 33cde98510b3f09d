import type { Poisha } from '../poisha'

/** What money from a founder can be, and the account that holds it until its terms are answered. */
export const FOUNDER_KINDS = {
  director_loan: {
    label: 'Director loan',
    choice: 'A loan from a director',
    kept: 'a director loan (2030)',
    account: '2030',
  },
  share_application: {
    label: 'Share money (not yet allotted)',
    choice: 'Money for shares (not yet allotted)',
    kept: 'share money, refundable until the terms are answered (2036)',
    account: '2036',
  },
  relative_money: {
    label: "Money from a director's relative",
    choice: "Money from a director's relative",
    kept: 'share money, refundable until the terms are answered (2036)',
    account: '2036',
  },
  revenue_share: {
    label: 'Revenue-share financing',
    choice: 'Revenue-share financing',
    kept: 'revenue-share financing (2035)',
    account: '2035',
  },
} as const
export type FounderKind = keyof typeof FOUNDER_KINDS

export interface FounderTerms {
  refundable: boolean
  shares_fixed: boolean
  price_fixed: boolean
  signed: boolean
  foreign: boolean
  interest: boolean
  /** the company may wait 12 months or more before it pays back */
  defer_12m: boolean
  /** the share of each month's revenue, in basis points */
  rev_bp: number | null
  cap_p: Poisha | null
  cap_months: number | null
  lender: 'director' | 'relative' | ''
  note: string
}

export const FIRST_TERMS: FounderTerms = {
  refundable: true,
  shares_fixed: false,
  price_fixed: false,
  signed: false,
  foreign: false,
  interest: false,
  defer_12m: false,
  rev_bp: 700,
  cap_p: null,
  cap_months: 36,
  lender: '',
  note: '',
}

/** Money for shares is the company's own only when it can't be asked back and buys a fixed number at a fixed price. */
export const isShareMoney = ({ refundable, shares_fixed, price_fixed }: FounderTerms) =>
  !refundable && shares_fixed && price_fixed

/** The account that answered terms lead to. */
export function founderAccount(kind: FounderKind, terms: FounderTerms) {
  if (kind !== 'share_application' && kind !== 'relative_money') return FOUNDER_KINDS[kind].account
  if (isShareMoney(terms)) return '3020'
  return kind === 'relative_money' && terms.lender === 'director' ? '2030' : '2036'
}

/** Money put in by one person under one set of terms. */
export interface FounderInstrument {
  id: string
  name: string
  kind: FounderKind
  party_id: string
  account: string
  answered: boolean
  terms: FounderTerms
  received_p: Poisha
  receipts: { id: string; date: string; no: string; amount_p: Poisha }[]
  /** a day by which something is to come of it */
  clock?: { label: string; due_on: string; days_left: number }
}

export interface FounderMoney {
  equity: { paid_up_p: Poisha; share_money_p: Poisha; premium_p: Poisha }
  instruments: FounderInstrument[]
}

export interface FounderReceipt {
  kind: FounderKind
  /** adds to one that is there */
  instrument_id?: string | undefined
  /** who it came from: a colleague, a contact, or somebody new by name */
  person_id?: string | undefined
  party_id?: string | undefined
  name?: string | undefined
  relation?: string | undefined
  place_id: string
  amount_p: Poisha
  date: string
}

export interface DirectorRow {
  party_id: string
  name: string
  loan_p: Poisha
  /** paid for the company; less than nothing when they took money out */
  current_p: Poisha
  owes_p: Poisha
  /** due to them */
  net_p: Poisha
  places: { label: string; net_p: Poisha }[]
  /** the balance they agreed to, and how far it is from the books of its day */
  assertion?: { amount_p: Poisha; as_of: string; variance_p: Poisha }
}

export interface DirectorAccounts {
  rows: DirectorRow[]
  totals: Pick<DirectorRow, 'loan_p' | 'current_p' | 'owes_p' | 'net_p'>
}

/** A cost that a director paid themselves, as far as nobody paid it back. */
export interface PaidCost {
  journal_id: string
  entry_date: string
  no: string
  memo: string
  amount_p: Poisha
}

/** What the company owes one director for its costs until that is part of their loan. */
export interface PendingTranche {
  party_id: string
  name: string
  /** foreign costs count at the rate of today */
  total_p: Poisha
  rates: { cur: string; rate: string; on_date: string; own: boolean }[]
  /** newest first */
  entries: PaidCost[]
  /** why the caller can't convert it; empty when they can */
  obstacle: string
}

export interface Tranches {
  pending: PendingTranche[]
  /** the newest of those that became part of a loan, by the entry that did it */
  converted: {
    id: string
    no: string
    name: string
    total_p: Poisha
    approved_on: string
    costs: number
    by_name: string
  }[]
}

export interface OwedRow {
  /** none of staff together, and of a bank whose account is overdrawn */
  party_id: string
  name: string
  /** what they owe; less than nothing when the company owes them */
  net_p: Poisha
  last: string
}

export interface OwedSummary {
  to_us: OwedRow[]
  we_owe: OwedRow[]
}
