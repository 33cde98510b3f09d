import { monthLater } from '../../../model/dates'
import { fyStartMonth, type YearSoFar } from '../../../model/payroll/suggest-month-tds'
import type { ReadCall } from '../../kernel/call'
import { Runs } from './month-records'
import { countedLines } from './runs'

/** What people were paid in the months of the income year before this one; sheets that left them out paid them nothing. */
export function yearSoFar(call: ReadCall, month: string) {
  const months = { from: fyStartMonth(month), to: monthLater(month, -1) }
  const sheets = call
    .records(Runs)
    .find({ month: months })
    .filter(({ status }) => status !== 'void')
  const paid = new Map(
    countedLines(call)
      .sums(['profile'], ['total', 'tax', ADVANCE], { month: months })
      .map(sums => [sums.profile, sums]),
  )
  return (profile: string, start: string): YearSoFar => {
    const { total = 0, tax = 0, [ADVANCE]: advance = 0 } = paid.get(profile) ?? {}
    return { n: sheets.filter(sheet => sheet.month >= start).length, total: total - advance, tax }
  }
}

/** Taxed with the pay that it is kept back from. */
const ADVANCE = 'bonusSplit.adv'
