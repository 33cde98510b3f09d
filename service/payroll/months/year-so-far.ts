import { monthLater } from '../../../model/dates'
import { fyStartMonth, type YearSoFar } from '../../../model/payroll/suggest-month-tds'
import type { ReadCall } from '../../kernel/call'
import { Lines, Runs } from './month-records'

/** What people were paid in the months of the income year before this one; sheets that left them out paid them nothing. */
export function yearSoFar(call: ReadCall, month: string) {
  const months = { from: fyStartMonth(month), to: monthLater(month, -1) }
  const sheets = call
    .records(Runs)
    .find({ month: months })
    .filter(({ status }) => status !== 'void')
  const paid = new Map(
    call
      .records(Lines)
      .sums(['profile'], ['total', 'tax', ADVANCE], { month: months, isVoid: false })
      .map(sums => [sums.profile, sums]),
  )
  return (profile: string, start: string): YearSoFar => {
    const { total = 0, tax = 0, [ADVANCE]: advance = 0 } = paid.get(profile) ?? {}
    return { n: sheets.filter(sheet => sheet.month >= start).length, total: total - advance, tax }
  }
}

/** Taxed with the pay that it is kept back from. */
const ADVANCE = 'bonusSplit.adv'
