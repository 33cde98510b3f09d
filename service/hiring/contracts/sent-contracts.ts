import type { ContractLayout } from '../../../model/hiring/contracts'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { kind } from '../../kernel/store/kind'
import type { Sealed } from '../../kernel/store/seal'
import type { ContractValues } from './fill'

/**
 * A contract on its way to somebody who was approved. Its text, the job's terms and who signs it are those of that moment;
 * the joiner's own details flow in until they accept, and from then on the accepted paper alone is shown and printed.
 */
export interface SentContract {
  application: string
  personId: string
  /** in the library */
  contract: string
  name: string
  kind: string
  version: number
  /** in the order in which they are read; the first is the contract itself */
  place: number
  doc: RichDoc
  layout: ContractLayout
  signers: { id: string; name: string; title: string }[]
  /** what its fields say of the job, the company and the contract itself */
  values: ContractValues
  state: 'sent' | 'viewed' | 'accepted' | 'withdrawn'
  sentBy: string
  sentAt: string
  viewedAt: string
  accepted?: Acceptance
  withdrawn?: { by: string; at: string; reason: string }
  /** of a stay before this one: they joined with it, and nobody is asked about it again */
  isPast?: true
  /** the one that took its place */
  replacedBy?: string
  /** the signed one whose place it takes once somebody who works here has signed it as well */
  corrects?: { id: string; reason: string; by: string }
  /** by which somebody who works here already is asked to sign it */
  request?: { id: string; hash: string }
}

/** Word for word what they agreed to, and how. */
interface Acceptance {
  at: string
  name: string
  ip: string
  device: string
  /** of the paper as it was shown */
  hash: string
  /** as it was shown; it holds what a locked file does */
  paper?: Sealed
  /** tells whether the details that it was filled with are still theirs */
  details: string
  /** id of the signed copy in their documents, once it is written */
  document: string
}

export const SentContracts = kind<SentContract>('sent_contract', {
  area: 'hiring',
  seenBy: call => ({ personId: call.me.id }),
  about: 'personId',
  columns: ['application', 'personId', 'place', 'state', 'request.id'],
  indexes: [['application', 'place'], ['personId', 'place'], ['request.id'], ['state']],
})
