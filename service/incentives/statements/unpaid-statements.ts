/*
 * Puts into words what is open in somebody's incentives, and tells whether something is still to
 * be paid. Both exports rest on the same two helpers: approvedUnpaid reads the fixed statements,
 * openTotals works out the months from the first open one to the running one.
 */
import { monthLater, monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { monthsOf } from '../../../model/periods'
import type { ReadCall } from '../../kernel/call'
import { seesStatementOf } from '../sight'
import { approvedMonth } from './approved-incentives'
import { FixedStatements } from './month-records'
import { firstOpenMonth, notCovered, thisMonth, workedOut } from './open-months'

/** What of somebody's incentives is still to be approved, paid or kept back before they leave. */
export function unpaidStatements(call: ReadCall, person: string) {
  if (!seesStatementOf(call)(person)) return []
  const approved = approvedUnpaid(call, person).map(
    ({ month, total }) =>
      `${formatTaka(total)} incentives for ${monthYear(month)}, approved and not paid yet`,
  )
  const open = openTotals(call, person).map(
    ({ month, total }) => `${formatTaka(total)} incentives for ${monthYear(month)}, not approved yet`,
  )
  // Asked as of the month after the running one. The sign is turned for the text, and zero gives
  // no line.
  const takenBack = -notCovered(call, monthLater(thisMonth(call), 1))(person)
  return [
    ...approved,
    ...open,
    ...(takenBack ? [`${formatTaka(takenBack)} incentives taken back since, to be kept back`] : []),
  ]
}

export const owesIncentives = (call: ReadCall, person: string) =>
  approvedUnpaid(call, person).length > 0 || openTotals(call, person).length > 0

/**
 * Months approved with payWithSalary are left out, even if their statements have no payment noted.
 */
const approvedUnpaid = (call: ReadCall, person: string) =>
  call
    .records(FixedStatements)
    .find({ person, paidAt: '' })
    .filter(({ month, total }) => total > 0 && !approvedMonth(call, month)?.payWithSalary)

const openTotals = (call: ReadCall, person: string) =>
  monthsOf(firstOpenMonth(call), thisMonth(call)).flatMap(month => {
    // Somebody without a statement in a month counts as zero, which gives no entry.
    const total = workedOut(call, month).totals.find(one => one.person === person)?.total ?? 0
    return total > 0 ? { month, total } : []
  })
