import { type Poisha, poisha } from '../poisha'

/** After so many days an invoice or a bill is late: they hold no day of their own. */
export const DUE_DAYS = 30

export type InvoiceKind = 'invoice' | 'credit_note'

export interface InvoiceRow {
  id: string
  kind: InvoiceKind
  /** the invoice that a credit note corrects */
  original_id: string
  /** as printed: 6.3 for an invoice, 6.7 for a credit note */
  mushak_no: string
  party_name: string
  issued_on: string
  account_label: string
  status: 'recorded' | 'cancelled'
  overdue: boolean
  /** before VAT */
  value_p: Poisha
  /** with VAT */
  total_p: Poisha
  owed_p: Poisha
}

export type InvoiceFilter = 'all' | 'owed' | 'cn'

/** Where invoicing stands, of all that wasn't cancelled. */
export interface InvoiceStanding {
  any: boolean
  can: { record: boolean }
  /** with VAT, credit notes taken off */
  invoiced_p: Poisha
  collected_p: Poisha
  owed_p: Poisha
  /** the part of it that is late */
  overdue_p: Poisha
  /** the last twelve, before VAT, credit notes taken off */
  months: { month: string; value_p: Poisha }[]
  /** who was invoiced most, before VAT */
  customers: { name: string; value_p: Poisha }[]
}

export interface Invoice extends InvoiceRow {
  party_id: string
  vat_bp: number
  vat_p: Poisha
  /** paid before the books began */
  paid_before_p: Poisha
  /** VAT that the customer kept, and how much of it their certificates (6.6) cover */
  vds_kept_p: Poisha
  vds_certified_p: Poisha
  /** what is released to revenue as the months of a service end */
  schedule: { month: string; value_p: Poisha; released: boolean }[]
  cancel_reason: string
  receipts: InvoiceReceipt[]
  credits: CreditNote[]
  certificates: VatCertificate[]
  journal: { id: string; no: string }
  /** its month is closed: it counts in the books once a second person approves */
  waits: boolean
  /** its month is closed: it stays until a second person approves that it goes */
  cancelling: boolean
  can: { record: boolean; cancel: boolean }
}

export interface InvoiceReceipt {
  id: string
  received_on: string
  /** where it arrived, or the other invoice that it was set off with */
  place: string
  /** what it settles, with what the customer kept */
  gross_p: Poisha
  vds_p: Poisha
  tds_p: Poisha
  section: string
  tax_final: boolean
  journal_id: string
}

export interface CreditNote {
  id: string
  status: InvoiceRow['status']
  mushak_no: string
  issued_on: string
  total_p: Poisha
  reason: string
}

export interface VatCertificate {
  id: string
  cert_no: string
  received_on: string
  amount_p: Poisha
  journal_id: string
}

/** An invoice as it was printed. */
export interface InvoiceInput {
  mushak_no: string
  issued_on: string
  party_id: string | null
  /** of a customer who isn't among the contacts yet */
  party_name: string
  account_id: string
  value_p: Poisha
  /** nothing takes the rate of its day */
  vat_bp: number | null
  /** of a service that was paid ahead */
  service_from: string | null
  service_to: string | null
  /** of one from before the books: what was still open as they began; without it, all of it */
  owed_p?: Poisha | undefined
}

export interface InvoicePreview {
  duplicate: boolean
  /** where the rate comes from */
  rule: { source: string; verified: boolean }
  vat_bp: number
  vat_p: Poisha
  total_p: Poisha
  deferred_p: Poisha
  schedule: { month: string }[]
  warnings: string[]
}

export interface ReceiptInput {
  place_id: string
  received_on: string
  gross_p: Poisha
  vds_p: Poisha
  tds_p: Poisha
  /** what was owed as somebody began to type: a colleague may have recorded the same payment since */
  owed_p?: Poisha | undefined
}

/** What a customer usually keeps of a payment. */
export interface ReceiptPreview {
  vds_p: Poisha
  tds_p: Poisha
  section: string
  tax_final: boolean
  verified: boolean
}

export interface CreditNoteInput {
  mushak_no: string
  issued_on: string
  value_p: Poisha
  reason: string
}

/** A customer's Mushak 6.6 as somebody types it. */
export interface VatCertificateInput {
  cert_no: string
  received_on: string
  amount_p: Poisha
}

/** What an invoice can be for. */
export const SOLD_ACCOUNTS = ['4010', '4020', '4030']

/** VAT that the customer kept, and for which their certificate hasn't come. */
export const vatToCollect = ({ vds_kept_p, vds_certified_p }: Invoice) =>
  poisha(Math.max(0, vds_kept_p - vds_certified_p))
