import { monthLater } from '../dates'
import { apartIn, grossPay, incomeIn, type PaidApart, type SalaryLine, typedTaka } from './salary-line'
import { monthTdsFromYear } from './salary-tax'
import type { TaxRules } from './tax-rules'

/** What the months of this income year that are saved already came to for somebody. */
export interface YearSoFar {
  /** how many months since they started; one whose sheet left them out brought nothing */
  n: number
  total: number
  tax: number
  /** of the total, commission that was paid by itself */
  apart?: number
  /** the month of their last day, once they leave */
  until?: string
}

const NOTHING: YearSoFar = { n: 0, total: 0, tax: 0 }

/**
 * The tax to withhold from a month's pay. The year is taken as it was saved so far; months without a sheet, and those
 * still to come until June or somebody's last day, at the regular pay: a bonus counts only in the month in which it is paid.
 */
export function suggestMonthTds(
  line: Pick<SalaryLine, 'amounts' | 'bonusSplit' | 'threshold' | 'invested' | 'start'> & PaidApart,
  { month, yearStart, soFar = NOTHING }: { month: string; yearStart: string; soFar?: YearSoFar | undefined },
  rules: TaxRules,
) {
  const untilJune = ((6 - Number(month.slice(5, 7)) + 12) % 12) + 1
  const toLastDay = soFar.until ? monthIndex(soFar.until) - monthIndex(month) + 1 : untilJune
  const left = Math.min(untilJune, Math.max(1, toLastDay))
  const regular = Math.max(0, grossPay(line) - typedTaka(line.amounts.bonus))
  const income = incomeIn(line)
  const since = line.start > yearStart ? line.start : yearStart
  const unsaved = Math.max(0, Math.max(0, monthIndex(month) - monthIndex(since)) - soFar.n)
  const { month: m, year: y } = monthTdsFromYear(
    {
      gross: soFar.total + unsaved * regular + income + regular * (left - 1),
      threshold: typedTaka(line.threshold),
      invest: typedTaka(line.invested),
      paid: soFar.tax,
      left,
      pay: income - apartIn(line),
    },
    rules,
  )
  return { m, y, left, done: soFar.tax }
}

const monthIndex = (month: string) => Number(month.slice(0, 4)) * 12 + Number(month.slice(5, 7)) - 1

/** The July that begins a month's income year. */
export const fyStartMonth = (month: string) => monthLater(month, -((Number(month.slice(5, 7)) + 5) % 12))
