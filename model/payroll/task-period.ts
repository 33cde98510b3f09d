import type { ComplianceTask } from '../compliance/task'
import { MONTH_ABBR, monthLater } from '../dates'
import { fyStartMonth } from './suggest-month-tds'

/** Which salaries a compliance task is about. */
export type TaskPayPeriod =
  | { k: 'month'; m: string; deposit: boolean }
  | { k: 'quarter'; ms: string[]; label: string }
  | { k: 'year'; fy: string }
  /** proofs of the tax return of an income year, "2025-26" */
  | { k: 'psr'; fy: string; yr: string }
  | { k: 'bonus' | 'roster' }

type Task = Pick<ComplianceTask, 'rid' | 't' | 'due' | 'cat'>

/** The obligations for which employees give proof of their own tax returns. */
export const TAX_RETURN_RULES = ['OB-016', 'OB-107']

export function taskPayPeriod(task: Task, today: string): TaskPayPeriod | undefined {
  const { rid, t, due, cat } = task
  const m = monthOfPayTask(task)
  if (m) return { k: 'month', m, deposit: rid === 'OB-002' }
  const [, quarter, year] = (rid === 'OB-006' && /Q([1-4]) FY (\d{4})-\d\d/.exec(t)) || []
  if (quarter && year) {
    const first = monthLater(`${year}-07`, 3 * (Number(quarter) - 1))
    return {
      k: 'quarter',
      ms: [0, 1, 2].map(months => monthLater(first, months)),
      label: `Q${quarter} FY ${incomeYear(`${year}-07`)}`,
    }
  }
  const [, ends] = (rid === 'OB-017' && /· *(\d{4})$/.exec(t)) || []
  if (ends) return { k: 'year', fy: `${Number(ends) - 1}-07` }
  if (TAX_RETURN_RULES.includes(rid)) {
    // returns are filed in the year after the one they tell of
    const fy = monthLater(fyStartMonth((due || today).slice(0, 7)), -12)
    return { k: 'psr', fy, yr: incomeYear(fy) }
  }
  if (rid === 'OB-018') return { k: 'bonus' }
  return cat === 'Payroll & people' ? { k: 'roster' } : undefined
}

/** The month of a task to pay salaries or their tax: "Pay the salary tax · Nov 2026". */
export function monthOfPayTask({ rid, t }: Pick<ComplianceTask, 'rid' | 't'>) {
  const [, name = '', year] = /· *([A-Z][a-z]{2}) *(\d{4}) *$/.exec(t) ?? []
  const month = MONTH_ABBR.indexOf(name) + 1
  return (rid === 'OB-001' || rid === 'OB-002') && month ? `${year}-${String(month).padStart(2, '0')}` : ''
}

/** "2025-26" of the July that begins it */
const incomeYear = (july: string) =>
  `${july.slice(0, 4)}-${String(Number(july.slice(2, 4)) + 1).padStart(2, '0')}`
