import type { Poisha } from '../poisha'
import type { Deposit, EntryDir, IntentId } from './intents'
import type { Party } from './party'
import type { MoneyPlace } from './place'
import type { ProofKind } from './proof'
import type { UsualVat } from './vat'

/** How a refusal says so: a bill is recorded once more only as another part of it. */
export const BILL_THERE = 'is in the books already'

/** What a person says of an entry beside what it was for and its day; an intent reads only what it asks for. */
export interface EntryCard {
  place_id: string
  /** in the currency of the place when money leaves it, else in taka */
  amount_p: Poisha
  to_place_id?: string | undefined
  party_id?: string | undefined
  account_id?: string | undefined
  dept_id?: string | undefined
  person_id?: string | undefined
  who?: 'director' | 'staff' | undefined
  what?: Deposit | undefined
  challan?: string | undefined
  vat_bp?: number | undefined
  tds_p?: Poisha | undefined
  vds_p?: Poisha | undefined
  vat_p?: Poisha | undefined
  foreign?: 'none' | 'bank_vat' | 'reverse_charge' | undefined
  rc_vat_p?: Poisha | undefined
  deducted?: boolean | undefined
  spot_rate?: string | undefined
  /** what arrived, in hundredths of the other currency */
  cur_amount_p?: Poisha | undefined
  /** at what the books still had something that was sold: the rest of its price is a gain, or a loss */
  stood_p?: Poisha | undefined
  text?: string | undefined
}

export interface EntryOptions {
  today: string
  /** the place of the caller's last entry */
  last_place_id: string
  /** open ones, with the rate at which the books carry a foreign one */
  places: (Pick<MoneyPlace, 'id' | 'kind' | 'name' | 'currency' | 'holder_name' | 'holder_party_id'> & {
    carried_rate?: string
  })[]
  parties: Party[]
  depts: { id: string; name: string }[]
  people: { id: string; name: string }[]
  owner: boolean
  usual_vat: UsualVat[]
  /** the account of what the company sells */
  sold_account: string
  /** from this amount on an entry should have a receipt */
  receipt_over_p: Poisha
  /** typed with the salaries, and in no entry yet */
  salary_challan: string
}

export interface EntryPreview {
  effects: EntryEffect[]
  warnings: string[]
  lines: PreviewLine[]
  suggest: {
    /** `own`: somebody of the company said it for that day */
    rate?: { rate: string; on_date: string; own: boolean }
    rate_why?: string
    /** the tax and VAT that whoever pays keeps for the government, and the rule that says so */
    kept?: { tds_p: Poisha; vds_p: Poisha; note: string }
    /** why VAT on a bill of this day can't be claimed back */
    vat_why?: string
    /** what VAT on a service from abroad comes to */
    rc_vat_p?: Poisha
  }
}

export interface PreviewLine {
  dc: 'D' | 'C'
  code: string
  label: string
  amount_p: Poisha
  cur: string
  cur_amount_p: number
  rate: string
}

export interface EntryEffect {
  key: EffectKind
  label: string
  party?: string | undefined
  amount_p: Poisha
  cur?: string | undefined
  cur_amount_p?: number | undefined
}

/** What an entry does to the books. */
type EffectKind =
  | 'place_in'
  | 'place_out'
  | 'up'
  | 'down'
  | 'tax_kept'
  | 'vat_kept'
  | 'vat_claim'
  | 'tax_borne'
  | 'rc_vat'
  | 'vat_kept_by_customer'
  | 'tax_kept_by_customer'
  | 'owed_to'
  | 'held_by'
  | 'customer_owes_less'
  | 'we_owe_less'
  | 'we_owe_more'
  | 'loan_up'
  | 'fx'

export type EntryShape =
  | 'quick'
  | 'founder'
  | 'loan'
  | 'opening'
  | 'terms'
  | 'reversal'
  | 'salary'
  | 'manual'
  | 'bank'
  | 'invoice'
  | 'shares'

export interface EntryDetail {
  id: string
  no: string
  shape: EntryShape
  dir: EntryDir
  intent: IntentId | ''
  card: EntryCard | null
  date: string
  ref: string
  memo: string
  /** one line saying what it was */
  what: string
  /** where the money lies, or lay */
  place: string
  amount_p: Poisha
  documents: EntryDocument[]
  /** where it came from, with the bank lines that it sorted */
  source: { words: string; bank: EntryBankLine[] }
  /** the number of the one it corrects, of the one that took its place, and of the reversal that undid it */
  changed_from: string
  changed_to: string
  undone_by: string
  /** it isn't in the books: somebody else approves it first, or didn't */
  waits: 'approval' | 'discarded' | ''
  /** the day it belongs to, whose month was closed already */
  late_for: string
  receipt_over_p: Poisha
  can: { change: boolean; delete: boolean; evidence: boolean; why: string }
  lines: EntryLine[]
  /** newest first */
  history: { what: string; who: string; at: string }[]
}

interface EntryBankLine {
  id: string
  description: string
  place: string
  value_date: string
  /** in hundredths of its account's currency */
  amount_p: number
  currency: string
}

export interface EntryDocument {
  id: string
  title: string
  kind: ProofKind
  by: string
}

export interface EntryLine extends PreviewLine {
  party: string
  text: string
}

/** "No. 0012" of "JV/2025/0012" */
export const shortNo = (no: string) => (no.includes('/') ? `No. ${no.slice(no.lastIndexOf('/') + 1)}` : no)
