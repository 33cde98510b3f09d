/*
 * Looks up a leave status in LEAVE_STATUSES, as its word alone or as a badge in its tone.
 */
import { LEAVE_STATUSES, type LeaveStatus } from '../../../model/time/leave-request'
import { Badge } from '../../ui/badge'

export const leaveStatusWord = (status: LeaveStatus) => LEAVE_STATUSES[status].word

export function LeaveStatusBadge({ s }: { s: LeaveStatus }) {
  return <Badge tone={LEAVE_STATUSES[s].tone}>{LEAVE_STATUSES[s].word}</Badge>
}
