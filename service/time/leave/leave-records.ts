import { addDays } from '../../../model/dates'
import type { LeaveRule, LeaveSpan, LeaveType } from '../../../model/time/leave'
import type { LeaveStatus } from '../../../model/time/leave-request'
import { kind } from '../../kernel/store/kind'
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
  /** what was approved before whoever asked changed it: it comes back where the change is declined */
  approved?: ApprovedLeave | undefined
}

export type ApprovedLeave = LeaveSpan & Pick<Leave, 'typeId' | 'paid' | 'rule' | 'decidedBy'>

export const Leaves = kind<Leave>('leave', {
  area: 'time',
  seenBy: seenTime,
  personal: ['reason', 'note', 'cancelReason'],
  history: true,
  columns: ['personId', 'typeId', 'status', 'start', 'end'],
  indexes: [['personId', 'start'], ['status', 'start', 'end'], ['status', 'personId', 'start'], ['start']],
  about: 'personId',
})

/** The longest leave, in days. */
export const LONGEST_LEAVE = 366

/** Leave that touches these days. It can't have begun long before them, which keeps years of older leave unread. */
export const leaveDuring = (from?: string, to?: string) => ({
  start: { from: from && addDays(from, -LONGEST_LEAVE), to },
  end: { from },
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
