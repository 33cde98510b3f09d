import type { Poisha } from '../poisha'
import type { BankDecision } from './bank-review'
import type { EntryDetail } from './entry'
import type { ProofCheck, RecordLink } from './papers'

/** Where proposals are asked for, with the words that say so. */
export const SORT_SCOPE_LABELS = {
  all: 'Everything in Money',
  bank: 'Bank lines',
  documents: 'Documents',
  close: "This month's close",
  directors: 'Directors',
  bills: 'Bills',
  invoices: 'Invoices',
} as const
export type SortScope = keyof typeof SORT_SCOPE_LABELS

export interface SortRequest {
  scope: SortScope
  place_id?: string | undefined
}

/** What would be done, whole: what somebody saw is what they approve. */
export type Proposal =
  | { kind: 'sort_line'; line: string; decision: BankDecision }
  /** a paper proves a record */
  | { kind: 'proof'; document: string; record: RecordLink }
  /** a task of Compliance is done, as its paper says */
  | { kind: 'comp_task'; task: string; document: string }
  /** what a director paid for the company becomes their loan to it */
  | { kind: 'tranche'; party: string; total_p: Poisha }

export interface SortSuggestion {
  /** the proposal itself, as text */
  id: string
  kind: Proposal['kind']
  group: string
  /** the paper that it rests on; a bank line is its own evidence */
  document?: SortDocument | undefined
  view: {
    /** what approving it does */
    what: string
    /** in hundredths of its currency; less than nothing when money left */
    amount_p: number
    currency: string
    /** who it was, or how the bank calls it */
    counterparty: string
    date: string
  }
  /** what changes by it */
  target: string
  reason: string
  /** in percent */
  confidence: number
  checks: ProofCheck[]
  /** nothing about it asks for a look */
  preselect: boolean
  can_confirm: boolean
}

export interface SortDocument {
  id: string
  title: string
  type: string
  file?: { name: string; mime: string; size: number } | undefined
}

export interface SortList {
  items: SortSuggestion[]
  groups: { key: string; title: string; desc: string }[]
  /** others follow once these are gone */
  more: boolean
  /** documents are being read that may prove more */
  reading: boolean
  /** whether a model reads bank descriptions for the caller */
  ai: { bank: boolean }
}

/** What approving would write, found out by the approval itself. */
export interface SortPreview {
  /** why it can't be approved as it stands */
  error: string
  entries: {
    no: string
    date: string
    what: string
    /** its month is closed: somebody else approves it first */
    waits: boolean
    lines: EntryDetail['lines']
  }[]
}

export interface ApproveResult {
  approved: number
  /** those left waiting */
  skipped: { why: string }[]
  /** what somebody should know of the others */
  warnings?: string[]
}

export const approvedText = ({ approved, skipped }: ApproveResult) =>
  `${approved} approved.${skipped[0] ? ` ${skipped.length} left waiting: ${skipped[0].why}` : ''}`
