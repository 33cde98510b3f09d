import type { SchemeNames } from '../../../model/incentives/statement'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { everyone } from '../../people'
import { isFor } from '../earn/is-for'
import { hasLeft } from '../earn/limits'
import { earnsIn } from '../earners/switches'
import { allSchemes, nameOfScheme, schemesIn } from '../schemes/scheme-records'
import { seesStatementOf } from '../sight'
import { approvedMonth } from './approved-incentives'
import { earnerIn } from './month-facts-of'
import { FixedStatements } from './month-records'
import { type EarnedTotal, thisMonth, workedOut } from './open-months'

interface MonthTotal extends EarnedTotal {
  /** a moment; empty until it's sent */
  paidAt: string
  paidRef: string
}

/** What each person earned in a month, as far as the caller may see it; who earned most comes first. */
export function earningsIn(call: ReadCall, month: string): MonthTotal[] {
  const sees = seesStatementOf(call)
  const totals = approvedMonth(call, month) ? fixedTotals(call, month) : openTotals(call, month)
  return totals.filter(({ person }) => sees(person)).sort((one, other) => other.total - one.total)
}

/** With those who have earned nothing so far: their scores are recorded on their statements, which this list opens. */
function openTotals(call: ReadCall, month: string) {
  const { totals } = workedOut(call, month)
  const known = new Set(totals.map(({ person }) => person))
  const others = month > thisMonth(call) ? [] : coveredIn(call, month).filter(person => !known.has(person))
  return [...totals, ...others.map(person => ({ person, total: 0, byScheme: {} }))].map(one => ({
    ...one,
    ...{ paidAt: '', paidRef: '' },
  }))
}

/** Who is switched on, and for whom a scheme is in force. */
function coveredIn(call: ReadCall, month: string) {
  const audiences = schemesIn(call, month).map(({ body }) => body.audience)
  return everyone(call)
    .list.filter(({ id }) => earnsIn(call, id, month))
    .map(person => earnerIn(call, person, month))
    .filter(person => !hasLeft(person, month) && audiences.some(audience => isFor(audience, person)))
    .map(({ id }) => id)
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
