/*
 * Adds up six months of incentives for the people whose statements the caller may see. Approved
 * months come from the fixed statements, read with one query over the whole span; the others are
 * worked out month by month. Both pass the same check of sight before they are summed.
 */
import { monthLater } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { IncentiveHome } from '../../../model/incentives/methods'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { seesStatementOf } from '../sight'
import { approvedMonth } from './approved-incentives'
import { FixedStatements } from './month-records'
import { workedOut } from './open-months'

const MONTHS = 6

/** What was earned in the last months up to one, oldest first. */
export function trendTo(call: ReadCall, last: string): IncentiveHome['trend'] {
  const sees = seesStatementOf(call)
  // Both ends count: for 2026-12 this is five months back, 2026-07.
  const from = monthLater(last, 1 - MONTHS)
  const fixed = groupBy(
    call.records(FixedStatements).sums(['month', 'person'], ['total'], { month: { from, to: last } }),
    ({ month }) => month,
  )
  return Array.from({ length: MONTHS }, (_one, nth) => {
    const month = monthLater(from, nth)
    const totals = approvedMonth(call, month) ? (fixed.get(month) ?? []) : workedOut(call, month).totals
    const seen = totals.filter(({ person }) => sees(person))
    return {
      month,
      total: sumOf(seen, ({ total }) => total),
      people: Object.fromEntries(seen.map(({ person, total }) => [person, total])),
    }
  })
}
