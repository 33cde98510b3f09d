/*
 * Ties the names of the invoice methods to the functions that carry them out. Each entry gives a
 * title, the right it asks for, the shape of its arguments and the function to run. Looking at
 * invoices asks for SEES_MONEY; recording asks for RECORDS_MONEY, and so do the previews, though
 * they are reads. The schemas at the top describe the larger arguments, and the work itself is
 * done in the imported functions.
 */
import { z } from 'zod'
import type { InvoiceMethods } from '../../../model/money/invoice-methods'
import type { CreditNoteInput, InvoiceInput, ReceiptInput } from '../../../model/money/invoices'
import { RECORDS_MONEY, SEES_MONEY } from '../../../model/money/rights'
import { as, DAY, id, PAGE } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { AMOUNT, SIGNED } from '../arguments'
import { recordCertificate, recordOtherCertificate } from './certificates'
import { previewReceipt, receivePayment } from './receive-payment'
import { creditInvoice, previewInvoice, recordInvoice } from './record-invoice'
import { invoiceDetail, invoicePage, invoiceStanding } from './seen-invoices'

/**
 * Spaces are trimmed before the length is measured, and an empty text passes.
 */
const NUMBER = z.string().trim().max(60)
/**
 * A null differs from a missing field: party_id, vat_bp and the service days must be sent, even if
 * null, while owed_p may be left out. The check against InvoiceInput makes a field that drifts
 * from the model fail to compile.
 */
const INVOICE = z.object({
  ...{ mushak_no: NUMBER, issued_on: DAY, value_p: AMOUNT, account_id: z.string().max(10) },
  ...{ party_id: z.string().max(80).nullable(), party_name: z.string().trim().max(160) },
  vat_bp: z.number().int().min(0).max(10_000).nullable(),
  ...{ service_from: DAY.nullable(), service_to: DAY.nullable(), owed_p: AMOUNT.optional() },
}) satisfies z.ZodType<InvoiceInput>
/**
 * Only owed_p is checked by SIGNED instead of AMOUNT, and it may be left out.
 */
const RECEIPT = z.object({
  ...{ place_id: z.string().max(80), received_on: DAY },
  ...{ gross_p: AMOUNT, vds_p: AMOUNT, tds_p: AMOUNT, owed_p: SIGNED.optional() },
}) satisfies z.ZodType<ReceiptInput>
/**
 * The reason is measured after trimming, so "ok" between spaces counts as 2 characters and is
 * turned down with the message.
 */
const CREDIT = z.object({
  ...{ mushak_no: NUMBER, issued_on: DAY, value_p: AMOUNT },
  reason: z.string().trim().min(4, 'Say in a few words why.').max(300),
}) satisfies z.ZodType<CreditNoteInput>

/**
 * Shared by both certificate methods, which differ in whether the id before it is an invoice's or
 * a contact's.
 */
const CERTIFICATE = z.object({ cert_no: NUMBER, received_on: DAY, amount_p: AMOUNT })

/**
 * The order in takes is the order in which run gets its arguments after the call, so the two must
 * change together. The type holds the entries to the model's InvoiceMethods.
 */
export const invoiceMethods: MethodsOf<InvoiceMethods> = {
  'acc.invoices.list': read({
    title: 'See invoices',
    may: SEES_MONEY,
    takes: [as('asked', z.object({ ...PAGE, filter: z.enum(['all', 'owed', 'cn']) }))],
    run: invoicePage,
  }),
  'acc.invoices.overview': read({
    title: 'See where invoices stand',
    may: SEES_MONEY,
    takes: [],
    run: invoiceStanding,
  }),
  'acc.invoice.get': read({
    title: 'Open an invoice',
    may: SEES_MONEY,
    takes: [id('id')],
    run: invoiceDetail,
  }),
  'acc.invoice.preview': read({
    title: 'See what an invoice comes to',
    may: RECORDS_MONEY,
    takes: [as('invoice', INVOICE)],
    run: previewInvoice,
  }),
  'acc.invoice.record': change({
    title: 'Record an invoice',
    may: RECORDS_MONEY,
    takes: [as('invoice', INVOICE)],
    // Only the id goes back to the caller, not the whole record.
    run: (call, invoice) => ({ id: recordInvoice(call, invoice).id }),
  }),
  'acc.receipt.preview': read({
    title: 'See what a customer usually keeps',
    may: RECORDS_MONEY,
    takes: [
      id('id'),
      as('payment', z.object({ gross_p: AMOUNT, received_on: DAY, vds_customer: z.boolean() })),
    ],
    run: previewReceipt,
  }),
  'acc.invoice.receive': change({
    title: 'Record a payment of an invoice',
    may: RECORDS_MONEY,
    takes: [id('id'), as('payment', RECEIPT)],
    // The void drops whatever receivePayment returns, so the caller gets no result.
    run: (call, invoice, payment) => void receivePayment(call, invoice, payment),
  }),
  'acc.invoice.credit': change({
    title: 'Record a credit note',
    may: RECORDS_MONEY,
    takes: [id('id'), as('credit', CREDIT)],
    run: creditInvoice,
  }),
  'acc.invoice.certificate': change({
    title: 'Record a VAT certificate',
    may: RECORDS_MONEY,
    takes: [id('id'), as('certificate', CERTIFICATE)],
    run: recordCertificate,
  }),
  'acc.party.certificate': change({
    title: 'Record a VAT certificate for sales without an invoice',
    may: RECORDS_MONEY,
    takes: [id('contact'), as('certificate', CERTIFICATE)],
    run: recordOtherCertificate,
  }),
}
