import { fyStartMonth, suggestMonthTds } from '../../../model/payroll/suggest-month-tds'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import type { ReadCall } from '../../kernel/call'
import { editedYears } from '../tax-rules/tax-rules'
import type { StoredLine } from './month-records'
import { yearSoFar } from './year-so-far'

type Taxed = Parameters<typeof suggestMonthTds>[0]

/** Works out the tax to withhold from somebody's line of a month, as their income year stands; `only` this profile's in a save. */
export function suggestedTax(call: ReadCall, month: string, only = '') {
  const soFar = yearSoFar(call, month, only)
  const yearStart = fyStartMonth(month)
  const rules = taxRulesFor(month, editedYears(call))
  return (profile: string, line: Taxed) =>
    suggestMonthTds(line, { month, yearStart, soFar: soFar(profile, line.start) }, rules).m
}

/** Whether a line's tax was left as suggested when it was saved: what it comes to may have changed since, with earlier months. */
export function isTaxSuggested(
  taxOf: ReturnType<typeof suggestedTax>,
  line: TaxedLine,
  before?: TaxedLine,
): boolean {
  const suggested = taxOf(line.profile, line)
  if (line.tax === suggested) return true
  return before?.tax === line.tax && isAsSuggested(taxOf, before) && taxOf(line.profile, before) === suggested
}

/** What somebody withholds by hand stays theirs to change; earlier versions don't tell whether they do. */
export const isAsSuggested = (taxOf: ReturnType<typeof suggestedTax>, line: TaxedLine) =>
  line.isTaxSuggested || line.tax === taxOf(line.profile, line)

/** A line that the service changed, with the tax that goes with it. */
export function taxedAnew<Line extends TaxedLine>(
  taxOf: ReturnType<typeof suggestedTax>,
  before: TaxedLine,
  line: Line,
): Line {
  const tax = taxOf(line.profile, line)
  const isOther = tax !== taxOf(before.profile, before)
  return isOther && isAsSuggested(taxOf, before) ? { ...line, tax } : line
}

type TaxedLine = Taxed & Pick<StoredLine, 'profile' | 'tax' | 'isTaxSuggested'>
