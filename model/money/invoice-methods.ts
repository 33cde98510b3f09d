/*
 * Declares the calls that the invoice screens can make, by name, with their arguments and results.
 * A preview takes what was typed so far and answers with the VAT or what the customer keeps; the
 * recording calls then take the full input, and those on an existing invoice its id.
 */
import type { Page, PageAsked } from '../page'
import type { Poisha } from '../poisha'
import type { Traits } from '../traits'
import type {
  CreditNoteInput,
  Invoice,
  InvoiceFilter,
  InvoiceInput,
  InvoicePreview,
  InvoiceRow,
  InvoiceStanding,
  ReceiptInput,
  ReceiptPreview,
  VatCertificateInput,
} from './invoices'

export interface InvoiceMethods {
  /** newest first */
  'acc.invoices.list'(asked: PageAsked & { filter: InvoiceFilter }): Page<InvoiceRow>
  'acc.invoices.overview'(): InvoiceStanding
  'acc.invoice.get'(id: string): Invoice
  'acc.invoice.preview'(invoice: InvoiceInput): InvoicePreview
  'acc.invoice.record'(invoice: InvoiceInput): { id: string }
  'acc.receipt.preview'(
    id: string,
    payment: { gross_p: Poisha; received_on: string; vds_customer: boolean },
  ): ReceiptPreview
  'acc.invoice.receive'(id: string, payment: ReceiptInput): void
  'acc.invoice.credit'(id: string, credit: CreditNoteInput): void
  'acc.invoice.certificate'(id: string, certificate: VatCertificateInput): void
  /** of VAT that a contact kept of sales without an invoice */
  'acc.party.certificate'(party: string, certificate: VatCertificateInput): void
}

/**
 * Empty is valid, so no method has to state a trait; `satisfies` checks any that is added against
 * the methods above.
 */
export const invoiceTraits = {} as const satisfies Traits<InvoiceMethods>
