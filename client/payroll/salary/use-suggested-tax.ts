/*
 * Gathers the open month, the rules of its tax year and what is known of earlier months into one
 * function that takes a line and gives its suggested tax.
 */
import type { SheetLine } from '../../../model/payroll/salary-month'
import { fyStartMonth, suggestMonthTds } from '../../../model/payroll/suggest-month-tds'
import { fyOfMonth } from '../../../model/payroll/tax-rules'
import { rulesOfYear, useTdsRules } from '../tax-rules/use-tds-rules'
import { useSalaryPage } from './salary-store'

/** Works out the tax to withhold from a line of the open month. */
export function useSuggestedTax() {
  const { month, answer } = useSalaryPage()
  const rules = rulesOfYear(fyOfMonth(month), useTdsRules())
  // Without an `answer` the year's start is worked out from the month, and `soFar` is undefined,
  // as it is for a line whose id `hist` doesn't hold.
  return (line: SheetLine) =>
    suggestMonthTds(
      line,
      { month, yearStart: answer?.fy ?? fyStartMonth(month), soFar: answer?.hist[line.id] },
      rules,
    )
}
