/*
 * Builds the overview of one month: each person's earnings come from earningsIn, while approval,
 * salaries and open questions are looked up beside them and joined in. The month's total is summed
 * from those same rows, so the figure and the list agree. A small function turns approval and
 * payment into a status, and the view of a single statement uses it too.
 */
import type { IncentiveMonth, StatementStatus } from '../../../model/incentives/statement'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { approvedVersion } from '../../payroll'
import { everyone } from '../../people'
import { Questions } from '../questions/question-records'
import { approvedMonth } from './approved-incentives'
import { approversOf } from './approvers'
import { earningsIn, schemeNames } from './month-earnings'
import { thisMonth } from './open-months'

/** A month's statements, one line a person, as far as the caller may see them. */
export function monthView(call: ReadCall, month: string): IncentiveMonth {
  const { nameOf } = everyone(call)
  const approved = approvedMonth(call, month)
  const earned = earningsIn(call, month)
  const questions = call.seen(Questions).totals(['person'], { where: { month, status: 'Open' } })
  // Somebody without an open question has no entry here and shows 0.
  const asked = new Map(questions.map(({ person, count }) => [person, count]))
  return {
    month,
    total: sumOf(earned, ({ total }) => total),
    ended: month < thisMonth(call),
    locked: Boolean(approved),
    canApprove: call.me.role === 'owner' && approversOf(call, month).able.includes(call.me.id),
    approvedBy: nameOf(approved?.approvedBy),
    approvedAt: approved?.approvedAt ?? '',
    approvedAlone: approved?.alone ?? false,
    payWithSalary: approved?.payWithSalary ?? false,
    salariesApproved: Boolean(approvedVersion(call, month)),
    people: earned.map(({ person, paidAt, ...one }) => ({
      ...{ id: person, name: nameOf(person), ...one },
      status: statusOf(Boolean(approved), paidAt),
      openQuestions: asked.get(person) ?? 0,
    })),
    schemes: schemeNames(call, earned),
  }
}

export function statusOf(isApproved: boolean, paidAt = ''): StatementStatus {
  // Approval is tested first, so an open month reads Open whatever paidAt holds.
  if (!isApproved) return 'Open'
  // The empty paidAt of a statement that wasn't sent yet gives Approved.
  return paidAt ? 'Paid' : 'Approved'
}
