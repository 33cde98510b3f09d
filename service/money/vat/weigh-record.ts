/*
 * Completes a bare VAT record with its size, its warnings, the particulars it lacks and, for a
 * purchase, the conditions for credit. weighRecord settles the size first, because a big sale
 * needs more about its buyer, then hands the record to the separate checks. Each check returns a
 * list, and the record passed in stays as it was.
 */
import { shortDate } from '../../../model/dates'
import type { VatProfile, VatRecord } from '../../../model/money/vat'
import { poisha, totalOf } from '../../../model/poisha'
import { exemptionOn } from './usual-vat'
import type { Exemptions } from './vat-records'

const BIG = 20_000_000

type Bare = Omit<VatRecord, 'big' | 'flags' | 'missing' | 'credit'>

/** How the company stood in the month of the record. */
export type ProfileThen = Omit<VatProfile, 'exemption'> & Exemptions

/** What the VAT office would ask about a record. */
export function weighRecord(record: Bare, profile: ProfileThen): VatRecord {
  const duty = totalOf(record.lines, ({ sd_p }) => sd_p)
  // A negative record counts by its size. The bound itself isn't big: 18,000,000 + 0 + 2,000,000
  // gives false, one more gives true.
  const big = Math.abs(record.value_p + duty + record.vat_p) > BIG
  return {
    ...{ ...record, big },
    flags: flagsOf(record, profile),
    missing: missingFrom({ ...record, big }, profile),
    credit: record.side === 'purchase' ? creditOf(record) : [],
  }
}

function flagsOf(record: Bare, profile: ProfileThen) {
  const { side, kind, vat_p } = record
  const day = dayOf(record)
  const exemption = exemptionOn(profile, day)
  return exemption && side === 'sale' && kind === 'invoice' && vat_p > 0
    ? [`VAT was charged on ${shortDate(day)}, while the company is exempt under SRO ${exemption.sro}.`]
    : []
}

/** On which VAT was charged. */
export const dayOf = ({ issued_on, entry_date }: Pick<VatRecord, 'issued_on' | 'entry_date'>) =>
  issued_on ?? entry_date

function missingFrom(record: Bare & { big: boolean }, { kind }: VatProfile) {
  const { side, number, issued_on, lines } = record
  const [them, what] = side === 'purchase' ? ['Supplier', 'What was bought'] : ['Buyer', 'What was sold']
  const mustKnowThem = side === 'purchase' || record.big
  // A need is met when its second value is truthy, so a leading negated condition switches it off.
  // Without lines only the description is reported: every() passes on an empty list, and the
  // comparison with the books is skipped.
  const needs: [string, unknown][] = [
    ['Invoice number', number],
    ['Invoice date', issued_on],
    [`${them}’s name`, record.cp_name],
    [`${them}’s address`, !mustKnowThem || record.cp_address],
    // nobody abroad has one
    [`${them}’s BIN or NID`, !mustKnowThem || record.reverse_charge || record.cp_bin || record.cp_nid],
    [what, lines.length && lines.every(({ description }) => description)],
    ['Quantity and unit', kind === 'service' || lines.every(({ qty, unit }) => qty && unit)],
    ['Lines that come to the amounts in the books', !lines.length || fitsBooks(record)],
  ]
  return needs.flatMap(([name, isThere]) => (isThere ? [] : name))
}

/**
 * Both sums must match exactly; a difference of 1 in either fails. The lines' sd_p isn't compared.
 */
export function fitsBooks({ lines, value_p, vat_p }: Pick<VatRecord, 'lines' | 'value_p' | 'vat_p'>) {
  const { value, vat } = sumOfLines(lines)
  return value === value_p && vat === vat_p
}

export const sumOfLines = (lines: VatRecord['lines']) => ({
  value: poisha(totalOf(lines, ({ value_p }) => value_p)),
  vat: poisha(totalOf(lines, ({ vat_p }) => vat_p)),
})

/**
 * Under reverse charge the BIN row is left out, not marked as met.
 */
const creditOf = ({ cp_bin, number, issued_on, proofs, reverse_charge }: Bare) => [
  ...(reverse_charge ? [] : [{ key: 'bin', label: 'the supplier’s BIN', ok: Boolean(cp_bin) }]),
  { key: 'invoice', label: 'the invoice’s number and date', ok: Boolean(number && issued_on) },
  { key: 'proof', label: 'a copy of the invoice or bill of entry', ok: proofs.length > 0 },
]
