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

/** A line that the service changed, with the tax that goes with it; what somebody withholds by hand stays theirs to change. */
export const taxedAnew = <Line extends Taxed & Pick<StoredLine, 'profile' | 'tax'>>(
  taxOf: ReturnType<typeof suggestedTax>,
  before: Taxed & Pick<StoredLine, 'profile' | 'tax'>,
  line: Line,
): Line => (before.tax === taxOf(before.profile, before) ? { ...line, tax: taxOf(line.profile, line) } : line)
