import type { InvoiceKind, InvoiceRow } from '../../../model/money/invoices'
import type { Poisha } from '../../../model/poisha'
import { type Kind, kind } from '../../kernel/store/kind'

/** An invoice that the company sent, or a credit note against one. */
export interface StoredInvoice {
  kind: InvoiceKind
  /** the invoice that a credit note corrects */
  original: string
  number: string
  /** however its letters are typed */
  numberKey: string
  party: string
  issuedOn: string
  month: string
  account: string
  value: Poisha
  vatBp: number
  vat: Poisha
  total: Poisha
  owed: Poisha
  /** something of it is still owed */
  isOpen: boolean
  status: InvoiceRow['status']
  /** of one from before the books: what was paid of it by then */
  paidBefore?: Poisha
  /** of a credit note: what was paid ahead, and isn't earned any more */
  unearned?: Poisha
  /** why it was credited or cancelled */
  reason: string
  journal: string
  by: string
}

export const keyOf = (number: string) => number.toLowerCase()

export const Invoices = kind<StoredInvoice>('acc_invoice', {
  area: 'money',
  history: true,
  columns: [
    ...(['kind', 'original', 'numberKey', 'party', 'issuedOn', 'month', 'value', 'total', 'owed'] as const),
    ...(['isOpen', 'status', 'journal'] as const),
  ],
  indexes: [
    ['numberKey'],
    ['original'],
    ['journal'],
    ['issuedOn'],
    ['kind', 'issuedOn'],
    ['isOpen', 'issuedOn', 'owed'],
    ['owed'],
    ['party', 'owed'],
    ['party', 'isOpen'],
    ['status', 'kind', 'month', 'party', 'value', 'total'],
  ],
  upgrades: [invoice => ({ ...invoice, numberKey: keyOf(invoice.number) })],
})

interface OnInvoice {
  invoice: string
  journal: string
  /** its entry was taken back */
  undone: boolean
}

/** Money that came in for an invoice, and what the customer kept of it for the government. */
export interface InvoiceReceipt extends OnInvoice {
  place: string
  /** no money came: it was due to the customer from this other invoice, or was taken off that one */
  setOffWith?: string
  /** the payment that left again by this one, and so opened the invoice */
  bounced?: string
  receivedOn: string
  gross: Poisha
  vds: Poisha
  tds: Poisha
  section: string
  taxFinal: boolean
}

export const InvoiceReceipts = kind<InvoiceReceipt>('acc_invoice_receipt', {
  area: 'money',
  history: true,
  columns: ['invoice', 'journal'],
  indexes: [['invoice'], ['journal']],
})

/** A customer's paper (Mushak 6.6) on VAT that they kept and paid to the government. */
export const VatCertificates = kind<
  OnInvoice & { party: string; number: string; receivedOn: string; amount: Poisha }
>('acc_vat_certificate', {
  area: 'money',
  history: true,
  columns: ['invoice', 'journal'],
  indexes: [['invoice'], ['journal']],
})

/** A month's part of a service that was paid ahead; booked as that month ends. */
interface Release extends OnInvoice {
  month: string
  amount: Poisha
  /** what it came to: less where a credit note came between */
  booked?: Poisha
}

export const Releases = kind<Release>('acc_invoice_release', {
  area: 'money',
  columns: ['invoice', 'journal', 'month'],
  indexes: [['invoice'], ['journal'], ['month']],
})

/** Whatever is recorded on an invoice, each with an entry of its own. */
export const ON_INVOICE: Kind<OnInvoice>[] = [InvoiceReceipts, VatCertificates, Releases] as Kind[]

/** The source of an entry that uses what another one brought in ahead. */
export const AHEAD = 'ahead:'

/** The entry whose money this one uses, or itself. */
export const paymentOf = ({ id, source }: { id: string; source: string }) =>
  source.startsWith(AHEAD) ? source.slice(AHEAD.length) : id

/** What customers owe, and what they paid ahead. */
export const CUSTOMERS = ['1210', '2210']
