import type { PartyRole } from '../../../model/money/party'
import { SEES_MONEY } from '../../../model/money/rights'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'

export interface StoredParty {
  name: string
  roles: PartyRole[]
  related: boolean
  relation: string
  /** the colleague they are */
  person: string
  /** the contact that they turned out to be, and what that one took over with it */
  merged: { into: string; at: string; by: string; why: string; roles: PartyRole[]; related: boolean } | null
  /** kept for the record, and offered to nobody */
  removed: boolean
  /** what VAT registers print of them, as it was last filled in */
  forVat?: { address: string; bin: string; nid: string }
}

export const Parties = kind<StoredParty>('acc_party', {
  area: 'money',
  seenBy: seenWith(SEES_MONEY),
  history: true,
  foundBy: { texts: ['name'], asHeard: true, unless: 'merged' },
  columns: ['person', 'removed'],
  indexes: [['person']],
})
