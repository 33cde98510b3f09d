import { fyStartMonth, suggestMonthTds } from '../../../model/payroll/suggest-month-tds'
import { fyOfMonth } from '../../../model/payroll/tax-rules'
import { rulesOfYear, useTaxRules } from '../tax-rules/use-tax-rules'
import { useSalary } from './salary-store'
import type { WorkingLine } from './working-line'

/** Works out the tax to withhold from a line of the open month. */
export function useSuggestedTax() {
  const { month, answer } = useSalary()
  const rules = rulesOfYear(fyOfMonth(month), useTaxRules())
  return (line: WorkingLine) =>
    suggestMonthTds(
      line,
      { month, yearStart: answer?.fy ?? fyStartMonth(month), soFar: answer?.hist[line.id] },
      rules,
    )
}
