/*
 * Keeps track of how the incentives of an approved month reach people: marked one by one with a
 * transfer reference, or carried by that month's salaries. A payment is stored on the person's
 * fixed statement, the choice between the two ways on the month's record. Each change first needs
 * that approved record, then the right to approve and data in a fitting state; the write and the
 * call.tell come last.
 */
import { monthYear } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { approvedVersion, isToldApart } from '../../payroll'
import { everyone } from '../../people'
import { approvedMonth } from './approved-incentives'
import { checkApproves } from './approvers'
import { ApprovedMonths, FixedStatements } from './month-records'
import { statementLink } from './statement-link'

/** Somebody was sent what they earned. */
export function markPaid(call: ChangeCall, month: string, person: string, paidRef: string) {
  const approved = needApproved(call, month)
  checkApproves(call, month)
  if (approved.payWithSalary)
    refuse('This month is paid with its salaries. Choose to pay it separately first.')
  const { id, total, paidAt } = needStatement(call, month, person)
  const name = everyone(call).nameOf(person)
  if (paidAt) refuse(`${name} is marked paid already.`, 'stale')
  // A statement can end at or below zero, for instance when more was taken back than was earned.
  // There is nothing to send then.
  if (total <= 0) refuse(`${name} earned nothing that could be paid in ${monthYear(month)}.`)
  call.records(FixedStatements).change(id, { paidAt: call.now.toISOString(), paidBy: call.me.id, paidRef })
  call.tell('incentives.paid', { month, person })
}

/**
 * payWithSalary can't be changed while a statement is marked paid, and markPaid refuses a month
 * that is paid with salaries. So there is no need to look at that choice again here.
 */
export function takeBackPaid(call: ChangeCall, month: string, person: string, why: string) {
  needApproved(call, month)
  checkApproves(call, month)
  const { id, paidAt } = needStatement(call, month, person)
  if (!paidAt) refuse(`${everyone(call).nameOf(person)} isn’t marked paid.`, 'stale')
  // With paidAt empty, markPaid accepts the person again and payWithSalary no longer counts them.
  call.records(FixedStatements).change(id, { paidAt: '', paidBy: '', paidRef: '' }, why)
  call.tell('incentives.unpaid', { month, person })
  notify(call, {
    ...{ to: person, kind: 'decision', event: 'incentives.unpaid' },
    text: `Your incentives for ${monthYear(month)} are not paid yet after all: ${why}`,
    link: statementLink(month, person),
  })
}

/** One way or the other, never both: once money has left on one, the month stays there. */
export function payWithSalary(call: ChangeCall, month: string, on: boolean) {
  const approved = needApproved(call, month)
  if (approved.payWithSalary === on) return
  checkApproves(call, month)
  // An unpaid statement holds an empty paidAt, which sorts before '0', while an ISO moment starts
  // with a digit. So the range finds just the paid ones.
  if (call.records(FixedStatements).count({ month, paidAt: { from: '0' } }))
    refuse('Somebody is already paid separately. Mark the others paid here as well.')
  if (on && isToldApart(call, month))
    refuse(
      'Salaries that were approved since count some of it as paid separately, so it would be taxed twice. Mark people paid here instead.',
    )
  // Asked in both directions: approved salaries have either left the incentives out or taken them
  // in already.
  checkSalaryIsOpen(call, month, on ? 'they can’t carry its incentives' : 'its incentives are paid with them')
  call.records(ApprovedMonths).change(approved.id, { payWithSalary: on })
  call.tell('incentives.withSalary', { month })
}

export function checkSalaryIsOpen(call: ReadCall, month: string, so: string) {
  if (approvedVersion(call, month))
    refuse(
      `The salaries of ${monthYear(month)} are approved, so ${so}. An owner can open the salaries again first.`,
    )
}

/**
 * refuse ends the call, so callers use the result without a check for undefined.
 */
const needApproved = (call: ReadCall, month: string) =>
  approvedMonth(call, month) ?? refuse(`Approve ${monthYear(month)} first.`, 'stale')

const needStatement = (call: ReadCall, month: string, person: string) =>
  call.records(FixedStatements).first({ month, person }) ??
  refuse(`${everyone(call).nameOf(person)} earned nothing in ${monthYear(month)}.`, 'notfound')
