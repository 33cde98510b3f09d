import { totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { type InvoiceReceipt, InvoiceReceipts, VatCertificates } from './invoice-records'

/** The VAT that a customer kept, and how much of it their certificates cover. */
export function keptVat(call: ReadCall, id: string) {
  const standing = <Record extends { undone: boolean }>(records: Rec<Record>[]) =>
    records.filter(({ undone }) => !undone)
  const receipts = standing(call.records(InvoiceReceipts).find({ invoice: id }))
  const certificates = standing(call.records(VatCertificates).find({ invoice: id }))
  return {
    receipts,
    certificates,
    kept: totalOf(receipts, ({ vds }) => vds),
    certified: totalOf(certificates, ({ amount }) => amount),
  }
}

/** Without this payment, a certificate would stand for VAT that nobody kept. */
export function isCertified(call: ReadCall, { invoice, vds, undone }: InvoiceReceipt) {
  const { kept, certified } = keptVat(call, invoice)
  return vds > 0 && !undone && certified > kept - vds
}
