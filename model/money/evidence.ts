import type { Poisha } from '../poisha'

/** How well the papers prove what moved through an account in a month. */
export const EVIDENCE_STATES = {
  statement: 'The statement covers it',
  documents: 'Every payment has its document',
  explained: 'Explained',
  partial: 'Some payments need evidence',
  missing: 'No evidence yet',
  quiet: 'Nothing happened',
} as const
export type EvidenceState = keyof typeof EVIDENCE_STATES

/** Whether somebody has to add something. */
export const lacksEvidence = (state: EvidenceState) => state === 'partial' || state === 'missing'

export interface EvidenceSquare {
  s: EvidenceState
  /** payments, and those of them that nothing proves in full */
  n: number
  missing: number
}

/** How far the papers of the books are read, and what they still lack. */
export interface EvidenceCounts {
  docs: { total: number; read: number; reading: boolean }
  /** matches that wait for a yes */
  to_approve: number
  /** payments without evidence */
  unsupported: number
  /** documents still to add */
  missing: number
  /** documents that prove entries */
  linked: number
}

export interface EvidenceMap {
  /** oldest first */
  months: string[]
  rows: { id: string; name: string; cells: EvidenceSquare[] }[]
}

/** How a single payment is proven. */
export type LineEvidence = 'statement' | 'complete' | 'partial' | 'missing' | 'acknowledged'

/** What one account still lacks for one month. */
export interface PlaceMonthEvidence {
  place: { name: string; own: boolean }
  state: EvidenceState
  explained: string
  statement: { id: string; title: string } | null
  /** the first of those that need papers, and how many there are */
  lines: EvidenceLine[]
  total: number
  can: { finance: boolean; record: boolean; statement: boolean }
}

export interface EvidenceLine {
  journal_id: string
  no: string
  entry_date: string
  text: string
  /** less than nothing when money left */
  amount_p: Poisha
  attachments: number
  /** the document that probably proves it */
  match?: { doc_id: string; title: string; confidence: number } | undefined
}

/** A statement as somebody stores it: as a new file, or a document that is there. */
export interface StatementDetails {
  /** the balance printed on it, also one below nothing */
  closing_p?: Poisha | undefined
  /** lines that have nothing to do with the company were hidden */
  redacted?: boolean | undefined
}
