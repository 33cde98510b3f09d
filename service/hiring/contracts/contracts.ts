import type { ContractLayout } from '../../../model/hiring/contracts'
import { IN_HIRING } from '../../../model/hiring/rights'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'

/** A contract of the company's library, as it stands; what was sent of it keeps the version it was sent with. */
export interface StoredContract extends ContractText {
  kind: string
  /** when to use it */
  summary: string
  version: number
  archived: boolean
  /** one of those that every company starts with */
  seeded: boolean
  by: string
  at: string
}

export interface ContractText {
  name: string
  doc: RichDoc
  layout: ContractLayout
  /** ids of signatories, in the order in which they print; nothing until somebody chose them */
  signers?: string[]
}

export const Contracts = kind<StoredContract>('contract', {
  area: 'hiring',
  seenBy: seenWith(IN_HIRING),
  columns: ['kind', 'archived'],
})

interface ContractVersion extends ContractText {
  contract: string
  version: number
  note: string
  by: string
  at: string
}

export const ContractVersions = kind<ContractVersion>('contract_version', {
  area: null,
  columns: ['contract', 'version'],
  indexes: [['contract', 'version']],
})
