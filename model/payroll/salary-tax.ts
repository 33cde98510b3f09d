import type { TaxArea, TaxRules } from './tax-rules'

export interface YearIncome {
  /** the year's salary, before what is free of tax */
  gross: number
  /** somebody's own; none takes the general one */
  threshold?: number
  /** that counts for the rebate */
  invest?: number
  area?: TaxArea
}

/** The tax of a year on a salary, and how it comes about; nothing is rounded. */
export function yearSalaryTax(income: YearIncome, rules: TaxRules) {
  const gross = Math.max(0, income.gross)
  const threshold = income.threshold && income.threshold > 0 ? income.threshold : rules.thresholds.general
  const exempt = exemptPart(gross, rules)
  const taxable = gross - exempt
  const slab = slabTax(taxable, threshold, rules)
  const { incomeRate, investRate, cap } = rules.rebate
  const rebate = Math.min(taxable * incomeRate, Math.max(0, income.invest ?? 0) * investRate, cap)
  const afterRebate = Math.max(0, slab - rebate)
  const minTax = taxable > threshold ? rules.minTax[income.area ?? 'dhakaCtg'] : 0
  return {
    gross,
    exempt,
    taxable,
    threshold,
    slab,
    rebate,
    minTax,
    minApplied: minTax > afterRebate,
    tax: Math.max(minTax, afterRebate),
  }
}

/** What of the salary of so many months is free of tax. */
const exemptPart = (gross: number, { exemption }: TaxRules, months = 12) =>
  Math.min(gross * exemption.fraction, (exemption.cap * months) / 12)

export const taxableAfterExemption = (gross: number, rules: TaxRules, months = 12) =>
  Math.max(0, Math.round(gross - exemptPart(gross, rules, months)))

function slabTax(taxable: number, threshold: number, { slabs }: TaxRules) {
  let left = taxable - threshold
  let tax = 0
  for (const [width, rate] of slabs) {
    if (left <= 0) break
    const portion = Math.min(left, width ?? left)
    tax += portion * rate
    left -= portion
  }
  return tax
}

interface MonthIncome extends Omit<YearIncome, 'area'> {
  /** tax withheld this year already */
  paid: number
  /** payments until June, with this one */
  left: number
  /** this month's pay */
  pay: number
}

/** What to withhold this month, so that the year's tax is paid by June: never more than the pay. */
export function monthTdsFromYear({ paid, left, pay, ...income }: MonthIncome, rules: TaxRules) {
  const { tax } = yearSalaryTax(income, rules)
  const payments = Math.min(12, Math.max(1, Math.round(left) || 1))
  const share = Math.max(0, Math.round((tax - paid) / payments))
  return { month: Math.min(share, Math.max(0, pay)), year: Math.round(tax) }
}
