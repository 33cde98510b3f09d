import type { ContractTerms } from '../../../model/hiring/job-contract'
import { kind } from '../../kernel/store/kind'
import type { ContractText } from './contracts'

/**
 * A contract on its way to somebody who was approved. Its text, the job's terms and its signers are those of that moment;
 * the joiner's own details flow in until they accept, and from then on `accepted` alone is shown and printed.
 */
export interface SentContract extends ContractText {
  application: string
  personId: string
  contract: string
  kind: string
  version: number
  /** in the order in which they are read; the first is the contract itself */
  place: number
  terms: ContractTerms
  jobTitle: string
  startDate: string
  state: 'sent' | 'viewed' | 'accepted' | 'withdrawn'
  sentBy: string
  sentAt: string
  viewedAt: string
  accepted?: Acceptance
  withdrawn?: { by: string; at: string; reason: string }
  /** the corrected one that took its place */
  replacedBy?: string
}

/** Word for word what they agreed to, and how. */
interface Acceptance {
  at: string
  name: string
  ip: string
  device: string
  /** of the filled document as it was shown */
  hash: string
  html: string
  /** id of the stored PDF */
  file: string
}

export const SentContracts = kind<SentContract>('sent_contract', {
  area: 'hiring',
  seenBy: call => ({ personId: call.me.id }),
  about: 'personId',
  columns: ['application', 'personId', 'contract', 'state'],
  indexes: [['application'], ['personId'], ['contract']],
})
