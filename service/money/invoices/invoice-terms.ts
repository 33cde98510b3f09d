/*
 * Turns an invoice's input into its VAT rate, VAT and total, and the part of its value that
 * belongs to later months. The rate follows the company's VAT standing on the day of issue, then
 * an exemption, then the tax rule of that day. Nothing is stored here.
 */
import { daysBetween, monthEnd, monthStart } from '../../../model/dates'
import type { InvoiceInput } from '../../../model/money/invoices'
import { type Poisha, partOf, poisha, splitByWeight, totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { vatStandingOn } from '../../kernel/company-details'
import { needBooks } from '../books'
import { taxRuleOn } from '../tax/tax-rules'
import { exemptionOn } from '../vat/usual-vat'
import { storedProfile } from '../vat/vat-records'

/** The VAT of an invoice, and what of it is earned only in later months. */
export function invoiceTerms(call: ReadCall, invoice: InvoiceInput) {
  const { value_p: value, issued_on } = invoice
  const { bp, rule } = vatRate(call, issued_on)
  // A typed rate of 0 stands, as only null or undefined falls back to the day's rate.
  const vatBp = invoice.vat_bp ?? bp
  const vat = partOf(value, vatBp)
  // what was earned before the books began is no income of theirs
  const begin = needBooks(call).books_from.slice(0, 7)
  // This also lowers deferred: of 365,000 for the year 2026, issued in January, books from July
  // keep 184,000 for later.
  const later = laterParts(invoice).filter(({ month }) => month >= begin)
  return {
    ...{ vatBp, vat, rule, later },
    total: poisha(value + vat),
    deferred: totalOf(later, ({ amount }) => amount),
  }
}

function vatRate(call: ReadCall, day: string) {
  if (vatStandingOn(call, day) !== 'registered')
    return { bp: 0, rule: { source: 'The company isn’t registered for VAT', verified: true } }
  const exemption = exemptionOn(storedProfile.get(call), day)
  if (exemption)
    return { bp: 0, rule: { source: `The company is exempt under SRO ${exemption.sro}`, verified: true } }
  const { setting, source, verified } = taxRuleOn(call, 'vat', day)
  return { bp: Number(setting), rule: { source, verified } }
}

/** A service that goes on for months is earned day by day. */
function laterParts({ value_p, issued_on, service_from: from, service_to: to }: InvoiceInput) {
  if (!from || !to || to < from) return []
  const months: { month: string; days: number }[] = []
  for (let start = monthStart(from); start <= to; start = monthStart(start, 1)) {
    const [first, last] = [start > from ? start : from, monthEnd(start) < to ? monthEnd(start) : to]
    // Both ends count, hence the + 1: 17 to 31 October is 15 days.
    months.push({ month: start.slice(0, 7), days: daysBetween(first, last) + 1 })
  }
  const parts = splitByWeight(
    value_p,
    months.map(({ days }) => days),
  )
  return months.flatMap(({ month }, place) => {
    const amount = parts[place] as Poisha
    // What falls in the month of issue or before it counts as earned with the invoice, so only
    // later months are returned.
    return month > issued_on.slice(0, 7) && amount ? [{ month, amount }] : []
  })
}
