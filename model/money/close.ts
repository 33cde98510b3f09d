import type { Poisha } from '../poisha'
import type { EntryLine } from './entry'

export type MonthStatus = 'open' | 'soft_closed' | 'closed'

export interface CloseMonthList {
  /** newest first */
  months: { id: string; label: string; status: MonthStatus }[]
  /** the one to close next; empty while there are no books */
  next: string
}

/** One month of the books: where it stands, what is in its way, and what happened to it. */
export interface CloseMonth {
  period: {
    id: string
    label: string
    status: MonthStatus
    starts_on: string
    ends_on: string
    /** of everything that was posted in a closed month */
    tb_hash: string
    /** when a reopened month closes again by itself */
    closes_again: string
  }
  readiness: 'closed' | 'ready' | 'ready_in_setup' | 'month_running' | 'not_ready'
  /** how many of the things to do must be done before a full close */
  blockers: number
  items: CloseTodo[]
  /** how many more there are */
  more: number
  checks: BooksCheck[]
  releases: MonthRelease[]
  /** no month closes before the setup of the books is finished */
  in_setup: boolean
  /** an earlier month that closes first */
  earlier: { label: string } | null
  can: { close: boolean; reopen_alone: boolean; approve_reopen: boolean }
  /** entries for a closed month that wait for approval, and the month into which they go */
  late: { count: number; into: string } | null
  pending_reopen: { id: string; by_name: string; reason: string; own: boolean }[]
  /** what goes on the close report */
  notes: string[]
  acks: { kind: AckKind; by_name: string; reason: string }[]
  /** oldest first */
  history: MonthEvent[]
}

/** Service that was paid ahead and delivered in a month: it becomes revenue then. */
export interface MonthRelease {
  id: string
  done: boolean
  mushak_no: string
  party: string
  amount_p: Poisha
}

export interface CloseTodo {
  /** `evidence:` and a place's id for payments that nothing proves */
  key: string
  text: string
  /** needed to close; else worth doing */
  blocks: boolean
  /** it may be carried as it is, with a reason */
  ack?: AckKind
  link?: { page: string; params: Record<string, string> }
}

/** What may be carried as it is, as the close report says it. */
export const ACK_NOTES = {
  founder_terms: 'founder money carried as it is',
  self_approved: 'self-approved entries looked at',
} as const
export type AckKind = keyof typeof ACK_NOTES

export interface BooksCheck {
  monitor: Monitor
  ok: boolean
  problems: string[]
}

/** What the books are held against. */
export const MONITOR_LABELS = {
  M1: 'The books balance',
  M2: "What the company owns equals what it owes plus the owners' share",
  M3: 'Registers agree with the books (salaries, commission, founder money)',
  M4: 'Salary, commission and share postings are up to date',
  M6: 'No one changed the books outside Money',
  M7: '“Not sure yet” is cleared',
  M13: 'Every cash line says what it was for (running costs, investing or financing)',
  personal: "Directors' own accounts have their evidence",
  founder: 'Founder money has its terms answered or carried',
  todo: 'Things to do first',
} as const
export type Monitor = keyof typeof MONITOR_LABELS

interface MonthEvent {
  kind: MonthEventKind
  by_name: string
  at: string
  reason: string
  problems: string[]
}

export const CLOSE_EVENT_LABELS = {
  soft_closed: 'Locked for staff',
  unlocked: 'Unlocked for staff',
  closed: 'Closed',
  reclosed: 'Closed again',
  reopen_requested: 'Asked to reopen',
  reopen_declined: 'Stays closed',
  reopened: 'Reopened',
  close_refused: 'Close refused',
  redirect: 'Entry moved to an open month',
} as const
export type MonthEventKind = keyof typeof CLOSE_EVENT_LABELS

/** A refusal is an answer, not a failure: what stands in the way is shown. */
export interface CloseRunResult {
  ok: boolean
  problems: Pick<BooksCheck, 'monitor' | 'problems'>[]
}

/** An entry that counts once somebody else has approved it, for whoever asks what became of it. */
export interface AskedEntry extends Pick<MoneyApproval, 'what' | 'date' | 'amount_p'> {
  journal_id: string
  state: 'waiting' | 'approved' | 'declined'
  by: { id: string; name: string }
  at: string
  /** who can approve it */
  able: { id: string; name: string }[]
  decided?: { by_name: string; at: string; why: string }
}

export const JOURNAL_KINDS = {
  manual: 'Manual journal',
  accrual: 'Accrual',
  adjusting: 'Adjusting (opening balances, year end)',
} as const
export type JournalKind = keyof typeof JOURNAL_KINDS

export interface ManualJournalDraft {
  date: string
  kind: JournalKind
  memo: string
  lines: JournalDraftLine[]
}

export interface JournalDraftLine {
  account_id: string
  /** whom it concerns */
  party_id?: string | undefined
  dc: 'D' | 'C'
  amount_p: Poisha
  text: string
}

/** What waits for a second person: an entry, or a month to be opened again. */
export interface MoneyApproval {
  id: string
  kind: 'manual' | 'closed' | 'reopen'
  what: string
  /** the day of an entry, the first one of a month */
  date: string
  by: string
  memo: string
  amount_p: Poisha
  lines: EntryLine[]
  /** the entry that goes for it */
  replaces?: { no: string; amount_p: Poisha }
  /** why it isn't for the caller to approve; empty when it is */
  waits: string
}

/** Postings that should be in the books by now, and aren't. */
export interface MissingPosting {
  source: 'salaries' | 'commission' | 'company book shares'
  months: string[]
  why: string
}

/** What keeps the end of a month short when it is done each week. */
export interface WeeklyChores {
  /** how long it takes, about */
  minutes: number
  lines: { key: string; text: string; page: string; params: Record<string, string> }[]
}
