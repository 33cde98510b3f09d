import type { Poisha } from '../poisha'

export const VAT_STATUS_LABELS = {
  registered: 'VAT registered',
  enlisted: 'Turnover tax (enlisted)',
  none: 'Not registered',
} as const

export const VAT_KIND_LABELS = {
  service: 'Service provider',
  manufacturer: 'Manufacturer',
  trader: 'Trader (resells without processing)',
  mixed: 'Manufacturer and trader',
} as const

/** The register in which a purchase or a sale stands; whoever resells what they buy has one for both. */
export const registerOf = (kind: VatProfile['kind'], side: 'purchase' | 'sale') =>
  kind === 'trader' ? '6.2.1' : side === 'purchase' ? '6.1' : '6.2'

/** What is sold for foreign money counts as one. */
export const isExport = (currency: string) => currency !== 'BDT'

/** The VAT in what the company sells from a day on, unless somebody says otherwise. */
export interface UsualVat {
  from: string
  vat_bp: number
}

export const usualVatOn = (usual: readonly UsualVat[], day: string) =>
  usual.findLast(({ from }) => from <= day)?.vat_bp ?? 0

export interface VatExemption {
  sro: string
  registration: string
  from: string
  to: string
}

/** How a company stands with the VAT office; it decides which registers are kept. */
export interface VatProfile {
  status: keyof typeof VAT_STATUS_LABELS
  kind: keyof typeof VAT_KIND_LABELS
  bin: string
  exemption: VatExemption | null
}

/** What is saved of it; without `exemption`, that stays as it is. */
export type VatProfileChange = Pick<VatProfile, 'status' | 'kind'> & Partial<Pick<VatProfile, 'exemption'>>

/** One thing bought or sold. */
export interface VatLine {
  description: string
  /** HS or service code */
  code: string
  unit: string
  /** as it was typed */
  qty: string | null
  /** without VAT */
  value_p: Poisha
  /** supplementary duty */
  sd_p: Poisha
  vat_p: Poisha
}

/** What a register needs, and the books don't tell. */
export interface VatDetails {
  number: string
  issued_on: string | null
  cp_name: string
  cp_address: string
  cp_bin: string
  /** of a counterparty without a BIN */
  cp_nid: string
  note: string
  lines: VatLine[]
}

export type NewVatPurchase = VatDetails & { side: 'purchase'; kind: 'invoice' }

/** One purchase or sale; what comes off is less than nothing. */
export interface VatRecord extends VatDetails {
  id: string
  /** of its details; 0 until somebody fills them in */
  rev: number
  side: 'purchase' | 'sale'
  status: 'open' | 'void'
  /** manual for one that isn't in the books */
  source: 'manual' | 'books'
  kind: 'invoice' | 'credit_note'
  /** the month it counts in */
  period: string
  journal_no: string
  entry_date: string
  value_p: Poisha
  vat_p: Poisha
  /** above Tk 2 lakh with VAT: on Mushak-6.10 as well */
  big: boolean
  /** the company itself accounts for the VAT */
  reverse_charge: boolean
  /** what is wrong with the VAT that was charged */
  flags: string[]
  /** what the register still needs */
  missing: string[]
  /** on what the VAT can be claimed */
  credit: { key: string; label: string; ok: boolean }[]
  proofs: { id: string; title: string }[]
}

export interface VatRegister {
  /** "6.1" */
  form: string
  title: string
  title_bn: string
  rows: number
}

export interface VatDeadline {
  task_id: string
  due: string
  filed: boolean
  /** the return covers a quarter, not this month alone */
  quarter: boolean
}

export interface VatBook {
  docs: VatRecord[]
  profile: VatProfile
  /** what the company did in this month */
  kind: VatProfile['kind']
  registers: VatRegister[]
  /** the SRO by which the company was exempt when it charged VAT all the same */
  exempt_under: string
  counts: { records: number; missing: number; big: number; flagged: number; ready: boolean }
  totals: { input_vat_p: Poisha; output_vat_p: Poisha }
  /** added purchases whose VAT no entry of the books has, and so no return */
  unbooked: string[]
  /** none where Compliance doesn't track the return */
  deadline: VatDeadline | null
}
