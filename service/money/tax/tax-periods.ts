import { addDays, monthEnd, monthStart, monthYear, periodText, todayBd } from '../../../model/dates'
import type { TaxPeriod } from '../../../model/money/tax'
import type { ReadCall } from '../../kernel/call'
import { needBooks } from '../books'
import { taxRuleOn } from './tax-rules'

const DUE_DAY = 15

/** Each month or quarter by the rule of its own time, from the running one back to the first in the books. */
export function taxPeriods(call: ReadCall): TaxPeriod[] {
  const { books_from } = needBooks(call)
  const periods: TaxPeriod[] = []
  for (let day = todayBd(call.now); day >= books_from; ) {
    const period = periodOf(day, taxRuleOn(call, 'vat_period', day).setting === 'quarter')
    periods.push(period)
    day = addDays(period.from, -1)
  }
  return periods
}

function periodOf(day: string, isQuarter: boolean): TaxPeriod {
  const from = monthStart(day, isQuarter ? -((Number(day.slice(5, 7)) - 1) % 3) : 0)
  const to = monthEnd(from, isQuarter ? 2 : 0)
  return {
    ...{ key: from, from, to, due: addDays(to, DUE_DAY) },
    label: isQuarter ? `${periodText(from.slice(0, 7))} – ${periodText(to.slice(0, 7))}` : monthYear(from),
  }
}
