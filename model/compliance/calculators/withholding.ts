/** What is held back from payments and what being late costs: amounts in taka, nothing is rounded. */
export const SUPPLIER_PAYMENT_KINDS = {
  s89: { label: 'Supplier or contractor', rate: 5 },
  tech: { label: 'Professional or technical', rate: 7.5 },
  inet: { label: 'Internet service (hosting, VPS)', rate: 5 },
  oth: { label: 'Any other service', rate: 10 },
  rent: { label: 'Rent (office, studio)', rate: 10 },
  art: { label: 'Artist or performer', rate: 10 },
  fsaas: { label: 'Foreign SaaS or licence', rate: 20 },
  ftech: { label: 'Foreign technical service', rate: 10 },
}
export type SupplierPaymentKind = keyof typeof SUPPLIER_PAYMENT_KINDS

/** With those that only the books and the assistant tell apart */
export const PAYMENT_KINDS = {
  ...SUPPLIER_PAYMENT_KINDS,
  transp: { label: 'Transport, courier, catering or event', rate: 2 },
  ads: { label: 'Advertising', rate: 5 },
}
export type PaymentKind = keyof typeof PAYMENT_KINDS

export const isForeign = (kind: PaymentKind) => kind.startsWith('f')

interface SupplierPayment {
  kind: PaymentKind
  /** the invoice, before VAT */
  amount: number
  isIndividual: boolean
  /** has proof of a tax return, and is paid by bank */
  hasProof: boolean
  /** percent of VAT withheld from a supplier here */
  vds: number
  /** a foreign supplier wants the whole invoice */
  addsTax: boolean
}

export function supplierPayment({ kind, amount, isIndividual, hasProof, vds, addsTax }: SupplierPayment) {
  const foreign = isForeign(kind)
  const grossedUp = foreign && addsTax
  const ofKind = kind === 'tech' && isIndividual ? 15 : PAYMENT_KINDS[kind].rate
  const rate = !foreign && !hasProof ? ofKind * 1.5 : ofKind
  const tds = (amount * rate) / (grossedUp ? 100 - rate : 100)
  const vat = (amount * (foreign ? 15 : vds)) / 100
  const paid = grossedUp ? amount : amount - tds - (foreign ? 0 : vat)
  const cost = foreign ? amount + vat + (grossedUp ? tds : 0) : amount
  return { rate, tds, vat, paid, cost }
}

/** A limited company withholds the whole VAT, and a tenth of the price as income tax. */
export function customerPayment(price: number, vatRate: number, isCompany: boolean) {
  const vat = (price * vatRate) / 100
  const total = price + vat
  const vatWithheld = isCompany ? vat : 0
  const taxWithheld = isCompany ? price * 0.1 : 0
  return { vat, total, vatWithheld, taxWithheld, cash: total - vatWithheld - taxWithheld }
}

/** Of a withholding return. */
export function lateReturnPenalty(lastTax: number, months: number) {
  const fixed = Math.max(5000, lastTax * 0.1)
  const monthly = 1000 * months
  return { fixed, monthly, total: fixed + monthly }
}

interface MissedDeduction {
  tax: number
  months: number
  /** the company puts it right before the tax office finds it */
  fixedFirst: boolean
  isStartup: boolean
}

export function missedDeduction({ tax, months, fixedFirst, isStartup }: MissedDeduction) {
  const half = tax * 0.5
  const extra = fixedFirst ? (isStartup ? 0 : half) : Math.max(half, tax * 0.02 * months)
  return { extra, total: tax + extra }
}

export function lateVatPenalty(unpaid: number, months: number) {
  const interest = unpaid * 0.01 * months
  return { fixed: 2000, interest, total: 2000 + interest }
}

export const lateCompanyReturn = (tax: number, afterJune: boolean) =>
  afterJune ? Math.max(tax * 0.1, 5000) : Math.max(tax * 0.02, 25_000)
