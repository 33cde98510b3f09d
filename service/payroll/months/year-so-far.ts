import { monthLater } from '../../../model/dates'
import { fyStartMonth, type YearSoFar } from '../../../model/payroll/suggest-month-tds'
import type { ReadCall } from '../../kernel/call'
import { Lines } from './month-records'

/** What each person was paid in the months of the income year before this one. */
export function yearSoFar(call: ReadCall, month: string) {
  const before = monthLater(month, -1)
  const where = { month: { from: fyStartMonth(month), to: before }, isVoid: false }
  const lines = call.records(Lines)
  const taxes = new Map(
    lines.totals(['profile'], { where, sum: 'tax' }).map(({ profile, sum }) => [profile, sum]),
  )
  return new Map<string, YearSoFar>(
    lines
      .totals(['profile'], { where, sum: 'total' })
      .map(({ profile, count, sum }) => [
        String(profile),
        { n: count, total: sum, tax: taxes.get(profile) ?? 0 },
      ]),
  )
}
