import { monthLater } from '../../../model/dates'
import type { SheetLine } from '../../../model/payroll/salary-month'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import type { ReadCall } from '../../kernel/call'
import { Runs } from './month-records'

/** Without a sheet of it, what was withheld in a month isn't known, and its tax is withheld now. */
export function gapBefore(call: ReadCall, month: string, lines: Pick<SheetLine, 'start' | 'tax'>[]) {
  const taxed = lines.filter(({ tax }) => Number(tax))
  const saved = new Set(runsOfYear(call, month).flatMap(run => (run.status === 'void' ? [] : run.month)))
  for (let earlier = fyStartMonth(month); earlier < month; earlier = monthLater(earlier, 1))
    if (!saved.has(earlier) && taxed.some(({ start }) => start <= earlier)) return earlier
  return undefined
}

/** Of the months of its income year until then. */
export const runsOfYear = (call: ReadCall, month: string) =>
  call.records(Runs).find({ month: { from: fyStartMonth(month), to: month } })
