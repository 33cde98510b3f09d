import type { Poisha } from '../poisha'

export const PARTY_ROLE_LABELS = {
  customer: 'Customer',
  supplier: 'Supplier',
  director: 'Director',
  shareholder: 'Shareholder',
  investor: 'Investor',
  lender: 'Lender',
  grantor: 'Grantor',
  staff: 'Staff',
} as const
export type PartyRole = keyof typeof PARTY_ROLE_LABELS

/** Those that Finance may switch on a contact; who holds shares is in the company book. */
export const EDITABLE_PARTY_ROLES: PartyRole[] = [
  'customer',
  'supplier',
  'director',
  'lender',
  'investor',
  'grantor',
  'staff',
]

/** Somebody money comes from or goes to. */
export interface Party {
  id: string
  name: string
  roles: PartyRole[]
  /** a director, their family or a company they control */
  related: boolean
  relation: string
  /** the colleague they are */
  person_id: string
}

export interface MergedParty extends Party {
  merged_into: string
  merged_into_name: string
  merged_at: string
  merged_by: string
  merge_reason: string
}

export interface PartyBalance {
  code: string
  label: string
  /** what they owe; less than nothing when the company owes them */
  net_p: Poisha
}

export interface PartyDetail {
  party: Party & Partial<Omit<MergedParty, keyof Party>>
  /** nothing is recorded with them */
  removable: boolean
  balances: PartyBalance[]
  merged: { id: string; name: string; merged_at: string }[]
  history: { what: string; at: string; by: string }[]
}

interface MergeSide {
  name: string
  roles: PartyRole[]
  balances: PartyBalance[]
  lines: number
}

export interface MergePreview {
  from: MergeSide & { id: string }
  into: MergeSide & { id: string }
  combined: MergeSide & { related: boolean }
  /** why these two can't become one */
  blocked?: string
}

export interface DuplicatePair {
  from: { id: string; name: string }
  into: { id: string; name: string }
  reason: string
  likely: boolean
}

export const partyRolesText = ({ roles }: { roles: PartyRole[] }) =>
  roles.map(role => PARTY_ROLE_LABELS[role]).join(', ')
