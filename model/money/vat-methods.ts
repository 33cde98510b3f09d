import type { FileData } from '../kernel/files'
import type { Traits } from '../traits'
import type { NewVatPurchase, VatBook, VatDetails, VatProfileChange } from './vat'

export interface VatMethods {
  'acc.vat.book'(month: string): VatBook
  /** with the `rev` that was on the screen, so that nothing a colleague filled in meanwhile is lost */
  'acc.vat.doc.save'(id: string, details: VatDetails, rev?: number): void
  /** It counts in the month of its invoice, and posts nothing. */
  'acc.vat.doc.add'(purchase: NewVatPurchase): void
  'acc.vat.doc.void'(id: string, reason: string): void
  'acc.vat.profile'(profile: VatProfileChange): void
  /** one register, or all of them without a form */
  'acc.vat.export'(month: string, format: 'pdf' | 'xlsx', form: string): FileData
  /** Answers the title of the task that the registers were put on. */
  'acc.vat.attach'(month: string): { task: string }
}

export const vatTraits = {
  'acc.vat.book': 'read',
  'acc.vat.export': 'read apart',
} as const satisfies Traits<VatMethods>
