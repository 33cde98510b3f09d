import type { Poisha } from '../poisha'

/** A record of Money as documents name it: its kind, a colon, and its id. */
export type RecordLink = `${string}:${string}`

/** The papers of one record. */
export interface RecordPapers {
  /** newest first */
  items: { id: string; title: string; by: string }[]
  /** what it still lacks */
  missing: Pick<MissingPaper, 'title' | 'asked'> | null
  /** whether papers are added and taken off here */
  can_link: boolean
  /** what Documents finds all of them by */
  in_documents: string
}

/** A paper that the books still need, by the record it is for. */
export interface MissingPaper {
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
  items: MissingPaper[]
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

/** A document that most likely proves a record which has none. */
export interface SuggestedLink extends Pick<ProvenRecord, 'record' | 'label' | 'amount_p' | 'reason'> {
  document: { id: string; title: string }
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
