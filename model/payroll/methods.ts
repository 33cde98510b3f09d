import type { Traits } from '../read-names'
import type { TaxRules } from './tax-rules'

export interface PayrollMethods {
  'payroll.tds.rules'(): TaxRulesAnswer
  /** the whole year, as somebody changed it */
  'payroll.tds.rules.save'(fy: string, rules: TaxRules): TaxRulesAnswer
  /** goes back to the built-in ones */
  'payroll.tds.rules.reset'(fy: string): TaxRulesAnswer
}

export const payrollTraits = { 'payroll.tds.rules': 'read' } as const satisfies Traits<PayrollMethods>

export interface TaxRulesAnswer {
  years: TaxRules[]
  canEdit: boolean
  /** "2026-27" */
  current: string
}
