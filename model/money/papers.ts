import type { DocumentLink, DocumentStatus } from '../documents/hub'
import type { Poisha } from '../poisha'
import type { ProofKind } from './proof'

/** A record of Money as documents name it: its kind, a colon, and its id. */
export type RecordLink = `${string}:${string}`

/** The papers of one record. */
export interface RecordPapers {
  /** newest first */
  items: { id: string; title: string; by: string }[]
  /** what it still lacks */
  missing: Pick<DocumentGap, 'title' | 'asked'> | null
  /** whether papers are added and taken off here */
  can_link: boolean
  /** what Documents finds all of them by */
  in_documents: string
}

/** A paper that the books still need, by the record it is for. */
export interface DocumentGap {
  key: RecordLink
  title: string
  amount_p?: Poisha | undefined
  why: string
  /** people who were asked for it */
  asked: { person_name: string }[]
  /** who most likely has it */
  who: { id: string; name: string }[]
  /** a director's own account: nobody but its holder is asked */
  holder_only: boolean
  can_add: boolean
}

export interface MissingPapers {
  /** the newest of each sort */
  items: DocumentGap[]
  can: { ask: boolean }
}

/** A record of the books that a paper most likely proves. */
export interface ProvenRecord {
  record: RecordLink
  /** "Entry JV-0012, 2026-11-10: Office supplies" */
  label: string
  date: string
  amount_p?: Poisha
  reason: string
  /** in percent */
  confidence: number
  checks: ProofCheck[]
  /** nothing else proves it yet, and its month is open */
  waits: boolean
}

export interface ProofCheck {
  key: string
  /** nothing where the paper doesn't say */
  ok: boolean | null
  label: string
}

/** What Money knows of one document. */
export interface PaperInMoney {
  /** whether the reader may use it there */
  can_use: boolean
  facts: MoneyFacts
  suggestions: ProvenRecord[]
}

export interface MoneyFacts {
  /** what the paper looks like */
  label: string
  /** nobody has read it yet, or nobody can */
  is_read: boolean
  /** in taka, or in hundredths of another currency with what it is worth */
  amount: { p: Poisha | null; cur: string; fc: number; rate: string; on: string } | null
  dates: string[]
  /** contacts that it names */
  parties: string[]
  refs: string[]
  /** names of those whose numbers it says */
  accounts: string[]
}

/** What a paper can be used as. */
export const PAPER_USES = {
  entry: 'Proof of an entry that is in the books',
  invoice: 'The paper of an invoice that we sent',
  instrument: 'An agreement on founder money',
  receipt: 'A bill or receipt that was paid',
  income: 'Money that came in',
  statement: 'A bank statement',
} as const
export type PaperUse = keyof typeof PAPER_USES

/** An entry is drafted from it, for somebody to look over. */
export const isDrafted = (use: PaperUse) => use === 'receipt' || use === 'income'

interface Choice {
  id: string
  label: string
}

export interface MoneyRoute {
  /** what it most likely is, and which record it proves, if one was found */
  suggested: PaperUse
  found: string
  options: { as: PaperUse; label: string }[]
  /** whether the account has statements */
  places: (Choice & { sends: boolean })[]
  /** the likely ones first */
  entries: Choice[]
  invoices: Choice[]
  instruments: Choice[]
  /** what it is linked to already */
  proves: string[]
  /** its lines can be imported */
  importable: boolean
  /** from then on only people with Money access see it */
  moves: boolean
  /** whether a model can read it for a draft, or why none does */
  ai: { can: boolean; why: string }
}

export interface UsedAs {
  as: PaperUse
  place_id?: string | undefined
  /** of a statement */
  month?: string | undefined
  journal_id?: string | undefined
  invoice_id?: string | undefined
  instrument_id?: string | undefined
  /** a model reads it for the draft */
  read?: boolean | undefined
}

/** A form to fill in and save, lines to import, or nothing where it was linked. */
export interface MoneyUseResult {
  draft?: {
    dir: 'in' | 'out'
    place_id?: string
    amount_p?: Poisha
    date?: string
    party_id?: string
    vat_p?: Poisha
    paper: { id: string; title: string; kind: ProofKind }
  }
  /** what a model left open */
  read?: { note: string }
  import?: { place_id: string }
  /** it was kept as the statement of its month */
  evidence: boolean
}

/** Where an upload went. */
export interface LandedDocument {
  id: string
  title: string
  /** what it was read as; empty where nothing says */
  read_as: string
  reading: boolean
  in_money: boolean
  status: DocumentStatus
  /** it filed itself, and the reader may take that back */
  can_undo: boolean
  links: DocumentLink[]
  /** links that nobody made by hand */
  auto: { id: string; label: string }[]
  proposed: ProvenRecord[]
}

/** A document that most likely proves a record which has none. */
export interface SuggestedLink extends Pick<ProvenRecord, 'record' | 'label' | 'amount_p' | 'reason'> {
  document: { id: string; title: string }
  /** nobody has to look at it before it is approved */
  isReady: boolean
}

const PAGES: Record<string, (id: string) => { page: string; params: Record<string, string> }> = {
  acc_month: id => ({ page: 'money.place', params: { id: id.split(':')[0] ?? '' } }),
  acc_journal: id => ({ page: 'money.entry', params: { id } }),
  acc_instrument: answer => ({ page: 'money.owed', params: { tab: 'dir', answer } }),
  acc_invoice: id => ({ page: 'money.invoices', params: { id } }),
  acc_import: id => ({ page: 'money.statement', params: { id } }),
}

/** Where a record shows that a document is linked to. */
export const recordPage = ({ kind, ref }: { kind: string; ref: string }) => PAGES[kind]?.(ref)
