import { monthEnd, monthYear, todayBd } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import type { ReadCall } from '../../kernel/call'
import { monthsWithoutSalaries } from '../ledger/book-salaries'

/** The months of these days whose costs lack their salaries, in words; those of a running month come at its end. */
export function lackingSalaries(call: ReadCall, { from, to }: { from: string; to: string }) {
  const over = monthEnd(todayBd(call.now), -1)
  return joinNames(
    monthsWithoutSalaries(call, from.slice(0, 7), (to < over ? to : over).slice(0, 7)).map(monthYear),
  )
}
