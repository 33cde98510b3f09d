import {
  addDays,
  monthEnd,
  monthStart,
  monthYear,
  periodText,
  quarterStart,
  todayBd,
} from '../../../model/dates'
import type { TaxPeriod } from '../../../model/money/tax'
import { vatReturnDays } from '../../compliance'
import type { ReadCall } from '../../kernel/call'
import { vatStandingWithin } from '../../kernel/company-details'
import { needBooks } from '../books'
import { taxRuleOn } from './tax-rules'

const DUE_DAY = 15

/** Each month or quarter by the rule of its own time, from the running one back to the first in the books. */
export function taxPeriods(call: ReadCall): TaxPeriod[] {
  const { books_from } = needBooks(call)
  const isQuarterly = (day: string) => taxRuleOn(call, 'vat_period', day).setting === 'quarter'
  const periods: TaxPeriod[] = []
  for (let day = todayBd(call.now); day >= books_from; ) {
    let from = monthStart(day)
    // a quarter within which the rule changed has only the months for which it held
    while (isQuarterly(day) && from > quarterStart(day) && isQuarterly(addDays(from, -1)))
      from = monthStart(from, -1)
    const isRunning = !periods.length
    periods.push(
      periodOf(from, isRunning && isQuarterly(day) ? monthEnd(quarterStart(day), 2) : monthEnd(day)),
    )
    day = addDays(from, -1)
  }
  return periods
}

/**
 * Each is due when its task in Compliance is: on a working day, or when somebody moved it to. Without a VAT registration
 * there is no return.
 */
export function datedPeriods(call: ReadCall): TaxPeriod[] {
  const dayOf = vatReturnDays(call)
  return taxPeriods(call).map(period => ({
    ...period,
    due: hasReturn(call, period.from, period.to) ? (dayOf(period.from.slice(0, 7)) ?? period.due) : '',
  }))
}

export const hasReturn = (call: ReadCall, from: string, to: string) =>
  vatStandingWithin(call, from, to) !== 'none'

/** The last day that a return covers of those whose period is over by then. */
export const lastReturned = (call: ReadCall, day: string) =>
  taxPeriods(call).find(({ to }) => to <= day)?.to ?? ''

function periodOf(from: string, to: string): TaxPeriod {
  const [first, last] = [from.slice(0, 7), to.slice(0, 7)]
  return {
    ...{ key: from, from, to, due: addDays(to, DUE_DAY) },
    label: first === last ? monthYear(from) : `${periodText(first)} – ${periodText(last)}`,
  }
}
