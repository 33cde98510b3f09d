import type { Paper } from '../papers/paper'
import type { Traits } from '../traits'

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

export interface JoinContractMethods {
  /** by the key of the joining link */
  'join.contract'(key: string): JoinDocument[]
  /** `hashes` holds that of each document, as it was on the screen */
  'join.accept'(key: string, hashes: Record<string, string>, agreed: boolean): void
}

export const joinContractTraits = { 'join.contract': 'read' } as const satisfies Traits<JoinContractMethods>
