import { addDays } from '../../../model/dates'
import type { LeaveRule, LeaveSpan, LeaveType } from '../../../model/time/leave'
import type { LeaveStatus } from '../../../model/time/leave-request'
import type { ReadCall } from '../../kernel/call'
import { kind, type Rec } from '../../kernel/store/kind'
import { seenTime } from '../rights'

/** A removed kind is offered nowhere any more, but old requests still name it. */
export const LeaveTypes = kind<Omit<LeaveType, 'id'> & { removed?: boolean }>('leave_type', {
  area: 'time',
  history: true,
})

/** People are named by id. */
export interface Leave extends LeaveSpan {
  personId: string
  typeId: string
  paid: boolean
  /** of its kind when it was asked for: it decides which days are taken. Older leave goes by its kind */
  rule?: LeaveRule
  /** why they ask, or a note of who recorded it */
  reason: string
  /** id of the stored document */
  file: string
  status: LeaveStatus
  createdAt: string
  decidedBy: string
  note: string
  cancelReason: string
  /** until then an approval can be undone, and whoever asked still sees a waiting request */
  quietUntil: string
  /** what was approved before whoever asked changed it, and holds until the change is answered */
  approved?: ApprovedLeave | undefined
}

export type ApprovedLeave = LeaveSpan & Pick<Leave, 'typeId' | 'paid' | 'rule' | 'decidedBy'>

export const Leaves = kind<Leave>('leave', {
  area: 'time',
  seenBy: seenTime,
  personal: ['reason', 'note', 'cancelReason'],
  history: true,
  columns: ['personId', 'typeId', 'status', 'start', 'end', 'approved.start', 'approved.end'],
  indexes: [
    ['personId', 'start'],
    ['status', 'start', 'end'],
    ['status', 'personId', 'start'],
    ['status', 'approved.start'],
    ['start'],
  ],
  about: 'personId',
})

/** The longest leave, in days. */
export const LONGEST_LEAVE = 366

/** Leave that touches these days. It can't have begun long before them, which keeps years of older leave unread. */
export const leaveDuring = (from?: string, to?: string) => ({
  start: { from: from && addDays(from, -LONGEST_LEAVE), to },
  end: { from },
})

/** One person, or some. */
export type Whose = string | { in: string[] }

/**
 * The leave that people have in some days, by its start. Whoever reads who is away asks this: what was approved before
 * a change of it holds until that is answered.
 */
export function approvedLeave(call: ReadCall, from: string, to: string, whose?: Whose): Rec<Leave>[] {
  const { start, end } = leaveDuring(from, to)
  const theirs = whose && { personId: whose }
  const leaves = call.records(Leaves)
  const approved = leaves.find({ status: 'approved', start, end, ...theirs }, { by: 'start' })
  const changed = leaves
    .find({ status: 'pending', 'approved.start': start, 'approved.end': end, ...theirs })
    .flatMap(leave => asApproved(leave) ?? [])
  return changed.length
    ? [...approved, ...changed].sort((one, other) => (one.start < other.start ? -1 : 1))
    : approved
}

/** A request that changes approved leave, as it was before. */
export const asApproved = (leave: Rec<Leave>) =>
  leave.approved && leave.status === 'pending' ? { ...leave, ...unchanged(leave.approved) } : undefined

export const unchanged = (approved: ApprovedLeave) => ({
  ...approved,
  ...{ rule: approved.rule, status: 'approved' as const, approved: undefined },
})

/** Days added or taken away by hand. */
export const LeaveAdjustments = kind<{
  personId: string
  typeId: string
  year: number
  days: number
  reason: string
  by: string
  at: string
}>('leave_adjustment', { area: 'time', columns: ['personId'], indexes: [['personId']], about: 'personId' })
