import { addDays, dayOfMoment, monthLater, todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import { fromTaka } from '../../../model/poisha'
import { salariesTask } from '../../compliance'
import type { ReadCall } from '../../kernel/call'
import { salariesPaidFor } from '../../money'
import { approvedDues } from './approved-salaries'
import type { HeldBefore, StoredLine, StoredRun } from './month-records'
import { currentRun } from './runs'

/** Wages are paid by the 7th: who has no task of it is taken to have done so. */
const PAID_BY = '07'

/** Whether people have their pay of a month by now: nobody has to tick what the books show as paid. */
export const isPaidOut = (call: ReadCall, month: string) =>
  provesPaid(call, month) || isTakenToBePaid(call, month)

/** Where this doesn't tell, somebody is asked: tasks are ticked late, and payments reach the books later still. */
export function provesPaid(call: ReadCall, month: string) {
  const run = currentRun(call, month)
  if (run?.status !== 'approved') return false
  const net = fromTaka(approvedDues(call, month).net)
  if (net && salariesPaidFor(call, month)(todayBd(call.now)) >= net) return true
  // a tick from before the month was put right knows nothing of what that brought; the books were asked for theirs
  const task = salariesTask(call, month)
  const approvedOn = dayOfMoment(run.approved?.at ?? '')
  return task?.st === 'Done' && !task.paid && (!run.wasPaid || task.doneOn > approvedOn)
}

/**
 * Whether all that had been approved of a month was paid before it was opened again, or voided: known once the payments are
 * in the books.
 */
export function provesPaidBefore(
  call: ReadCall,
  run: StoredRun & { wasPaid: { at: string; isProven?: boolean } },
  lines: StoredLine[],
) {
  const day = dayOfMoment(run.wasPaid.at)
  const before = heldBy(run, lines)
  const approved = fromTaka(sumOf(before, inAllOf))
  const paidBy = salariesPaidFor(call, run.month, approved)
  const had = paidBy(addDays(day, -1))
  if (had >= approved) return true
  // a part of it that was paid by then doesn't tell: only what earlier approvals had paid may be there
  if (had !== fromTaka(sumOf(before, ({ fixed }) => fixed.paid ?? 0))) return undefined
  // the payment that had proved it was undone
  if (run.wasPaid.isProven) return false
  const since = paidBy(todayBd(call.now)) - paidBy(day)
  return since && had + since === fromTaka(sumOf(lines, line => line.net ?? 0)) ? false : undefined
}

/** What had been approved by then, of everybody. */
const heldBy = ({ takenOff = [] }: StoredRun, lines: StoredLine[]): HeldBefore[] => [
  ...new Map<string, HeldBefore>([
    ...lines.map(({ profile, before, net }) => [profile, before ?? { fixed: { net } }] as const),
    ...takenOff.map(one => [one.profile, one] as const),
  ]).values(),
]

const inAllOf = ({ inAll, fixed }: HeldBefore) => inAll ?? fixed.net ?? 0

/** By whoever wasn't asked. */
export function isTakenToBePaid(call: ReadCall, month: string) {
  const task = salariesTask(call, month)
  return task ? task.st === 'Done' : todayBd(call.now) > `${monthLater(month, 1)}-${PAID_BY}`
}
