/*
 * Approves a month of incentives and opens it again. Approval copies what workedOut gives into one
 * ApprovedMonths record and a FixedStatements record for each person, then leaves the messages to
 * a job; reopening removes both kinds of record. The id of the ApprovedMonths record serves as the
 * version of an approval, by which the job sees whether its messages still hold. Months are
 * approved oldest first and opened newest first, as later ones build on earlier ones.
 */
import { monthLater, monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { approvedMonth, lastApproved } from './approved-incentives'
import { checkApproves } from './approvers'
import { ApprovedMonths, FixedStatements } from './month-records'
import { firstOpenMonth, thisMonth, workedOut } from './open-months'
import { checkSalaryIsOpen } from './pay-month'
import { statementLink } from './statement-link'

/** Fixes everybody's statement as it is now, and tells each person their total. */
export function approveMonth(call: ChangeCall, month: string, seen?: number) {
  checkMayBeApproved(call, month)
  const { alone } = checkApproves(call, month)
  const { lines, totals } = workedOut(call, month)
  const sum = sumOf(totals, ({ total }) => total)
  // seen is the sum that the approver looked at. Left out, nothing is compared; a 0 is compared
  // like any other sum.
  if (seen !== undefined && seen !== sum)
    refuse(
      `${monthYear(month)} comes to ${formatTaka(sum)} by now, not ${formatTaka(seen)}. Look at the statements again.`,
      'stale',
    )
  const { id } = call.records(ApprovedMonths).add({
    ...{ month, approvedBy: call.me.id, approvedAt: call.now.toISOString(), alone, payWithSalary: false },
  })
  for (const { person, total, byScheme } of totals)
    call.records(FixedStatements).add({
      ...{ month, person, total, byScheme, lines: [...(lines.get(person) ?? [])] },
      ...{ paidAt: '', paidBy: '', paidRef: '' },
    })
  // A share starts at each place divisible by AT_ONCE, and other places add nothing: 250 people
  // give shares from 0, 100 and 200, of 100, 100 and 50.
  const shares = totals.flatMap((_one, place) =>
    place % AT_ONCE ? [] : { month, version: id, people: totals.slice(place, place + AT_ONCE).map(toTell) },
  )
  call.inSteps(tellTotals, shares, { key: month })
  call.tell('incentives.approved', { month })
}

const AT_ONCE = 100
const toTell = ({ person, total }: { person: string; total: number }) => ({ person, total })

function checkMayBeApproved(call: ReadCall, month: string) {
  const name = monthYear(month)
  const approved = approvedMonth(call, month)
  if (approved)
    refuse(`${everyone(call).nameOf(approved.approvedBy) || 'Somebody'} approved ${name} already.`, 'stale')
  if (month >= thisMonth(call)) refuse(`${name} can be approved once it has ended.`)
  if (!workedOut(call, month).totals.length)
    refuse(`Nobody earned anything in ${name}, so there is nothing to approve.`)
  // Months without earnings don't hold this one up, since oldestToApprove passes over them.
  const earlier = oldestToApprove(call)
  if (earlier < month) refuse(`${monthYear(earlier)} comes first: months are approved in their order.`)
}

/** The oldest month that is over, isn't approved and pays something; empty for none. */
export function oldestToApprove(call: ReadCall) {
  const now = thisMonth(call)
  for (let month = firstOpenMonth(call); month < now; month = monthLater(month, 1))
    if (workedOut(call, month).totals.length) return month
  return ''
}

export const tellTotals = job<{
  month: string
  version: string
  people: { person: string; total: number }[]
}>('incentives.tellTotals', {
  // A new approval adds a record with another id, so leftover shares of the old one stop here even
  // if the month is approved again by then.
  run(call, { month, version, people }) {
    // opened again meanwhile
    if (approvedMonth(call, month)?.id !== version) return
    for (const { person, total } of people)
      notify(call, {
        ...{ to: person, kind: 'decision', event: 'incentives.approved', by: '' },
        text: `Your incentives for ${monthYear(month)} are approved: ${formatTaka(total)}`,
        link: statementLink(month, person),
      })
  },
})

/** The numbers are worked out again from today's data. Only the newest approved month, and before anybody has money of it. */
export function reopenMonth(call: ChangeCall, month: string, why: string) {
  const approved = approvedMonth(call, month)
  const name = monthYear(month)
  if (!approved) return refuse(`${name} isn’t approved.`, 'stale')
  // The fallback only satisfies the type: as this month is approved, there is a newest one.
  const newest = lastApproved(call)?.month ?? month
  if (newest !== month)
    refuse(
      `Later months build on ${name}. Open ${monthYear(newest)} first, or put it right with a correction in the next month.`,
    )
  checkApproves(call, month)
  const statements = call.records(FixedStatements)
  // Any moment in paidAt begins with a digit and so sorts from '0' on, which makes this a count of
  // the statements already paid.
  if (statements.count({ month, paidAt: { from: '0' } }))
    refuse('Somebody is paid for this month already. Put it right with a correction in the next month.')
  if (approved.payWithSalary) checkSalaryIsOpen(call, month, 'its incentives can’t change')
  // Statements left behind would stand beside those that the next approval adds, two for one
  // person.
  for (const { id } of statements.find({ month })) statements.remove(id)
  call.records(ApprovedMonths).remove(approved.id, why)
  call.tell('incentives.reopened', { month })
}
