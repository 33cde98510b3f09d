import type { Paper } from '../papers/paper'

/** A contract as somebody who is joining reads and accepts it. */
export interface JoinDocument {
  id: string
  name: string
  kindLabel: string
  /** the company's legal name */
  company: string
  /** filled with their details, on the letterhead, and signed for the company */
  paper: Paper
  /** goes back with the acceptance */
  hash: string
  status: 'sent' | 'accepted'
  acceptedAt: string
  person: { legalName: string; email: string }
  signers: { name: string; title: string }[]
  /** key facts */
  summary: { label: string; value: string }[]
  /** what they agree to */
  accepts: string[]
}
