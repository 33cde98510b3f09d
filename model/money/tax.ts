import type { Poisha } from '../poisha'
import type { Deposit } from './intents'

/** What one VAT return covers. */
export interface TaxPeriod {
  key: string
  label: string
  from: string
  to: string
  /** the day on which the return is due; none without a VAT registration */
  due: string
}

export const TAX_GROUPS = {
  sales: 'Sales',
  purchases: 'Purchases',
  reverse_charge: 'Services from abroad (reverse charge)',
  vds_from_suppliers: 'VAT we kept from suppliers (VDS)',
  credit_notes: 'Credit notes (Mushak 6.7)',
  certificates_66: 'VAT certificates (Mushak 6.6) from customers',
  to_check: "To check: posted by entries that aren't documents",
} as const
export type TaxGroup = keyof typeof TAX_GROUPS

export interface TaxDocRow {
  journal_id: string
  date: string
  /** its number as printed */
  doc: string
  no: string
  party: string
  /** something to look at before the return goes out */
  note: string
  value_p: Poisha
  vat_p: Poisha
}

export interface TaxDocuments {
  count: number
  value_p: Poisha
  vat_p: Poisha
  /** the first of them: files hold all */
  rows: TaxDocRow[]
}

export const NO_RETURN = 'No VAT return: the company has no VAT registration for these days'
export const LEFT_BEFORE = 'Left from earlier returns'

export interface TaxSummary {
  /** how many of the rules it rests on no accountant has checked */
  unverified: number
  totals: {
    output_p: Poisha
    input_p: Poisha
    increasing_p: Poisha
    decreasing_p: Poisha
    /** left to claim from earlier returns */
    carried_p: Poisha
    /** less than nothing when some is left to claim on the next return */
    net_p: Poisha
    vat_deposited_p: Poisha
    sales_value_p: Poisha
    purchase_value_p: Poisha
  }
  documents: Record<TaxGroup, TaxDocuments>
  withholding: WithholdingGroup[]
  kept_by_customers: CustomerWithholding[]
  deposits: {
    journal_id: string
    date: string
    what: string
    challan: string
    no: string
    amount_p: Poisha
  }[]
}

/** What the company kept from others for the government. */
export interface WithholdingGroup {
  key: string
  /** what a payment for it is recorded as */
  pays: Deposit
  label: string
  deducted_p: Poisha
  deposited_p: Poisha
  /** of all times */
  to_deposit_p: Poisha
  rows: {
    journal_id: string
    date: string
    party: string
    no: string
    /** with which all that was kept in its month went to the government */
    challans: string[]
    amount_p: Poisha
  }[]
}

export interface CustomerWithholding {
  party_id: string
  party: string
  vds_kept_p: Poisha
  /** not yet covered by a certificate */
  vds_open_p: Poisha
  /** of all that isn't, what they kept of sales without an invoice */
  vds_beside_p: Poisha
  tax_final_p: Poisha
  tax_adjustable_p: Poisha
  /** the last day on which the certificate counts */
  time_bar: string
  expired: boolean
}
