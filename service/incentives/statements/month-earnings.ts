import type { SchemeNames } from '../../../model/incentives/statement'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { allSchemes, nameOfScheme } from '../schemes/scheme-records'
import { seesStatementOf } from '../sight'
import { approvedMonth } from './approved-incentives'
import { FixedStatements } from './month-records'
import { type EarnedTotal, workedOut } from './open-months'

interface MonthTotal extends EarnedTotal {
  /** a moment; empty until it's sent */
  paidAt: string
  paidRef: string
}

/** What each person earned in a month, as far as the caller may see it; who earned most comes first. */
export function earningsIn(call: ReadCall, month: string): MonthTotal[] {
  const sees = seesStatementOf(call)
  const totals = approvedMonth(call, month)
    ? fixedTotals(call, month)
    : workedOut(call, month).totals.map(one => ({ ...one, paidAt: '', paidRef: '' }))
  return totals.filter(({ person }) => sees(person)).sort((one, other) => other.total - one.total)
}

function fixedTotals(call: ReadCall, month: string) {
  const months = keptTotals(call)
  const totals =
    months.get(month) ??
    call
      .records(FixedStatements)
      .pick({ month }, ['person', 'total', 'byScheme', 'paidAt', 'paidRef'])
      .map(([, person, total, byScheme, paidAt, paidRef]) => ({ person, total, byScheme, paidAt, paidRef }))
  months.set(month, totals)
  return totals
}

/** Of the months that somebody asked for: each statement holds far more than its total. */
const keptTotals = keptWhile([FixedStatements], () => new Map<string, MonthTotal[]>())

/** What the schemes from which these people earned are called. */
export function schemeNames(call: ReadCall, earned: readonly Pick<EarnedTotal, 'byScheme'>[]): SchemeNames {
  const ids = new Set(earned.flatMap(({ byScheme }) => Object.keys(byScheme)))
  return {
    ...(ids.has('') && { '': 'Other' }),
    ...Object.fromEntries(
      allSchemes(call).flatMap(scheme => (ids.has(scheme.id) ? [[scheme.id, nameOfScheme(scheme)]] : [])),
    ),
  }
}
