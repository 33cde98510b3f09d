import type { LeaveStatus } from '../../../model/time/leave-request'
import { Badge } from '../../ui/badge'
import type { Tone } from '../../ui/tones'

const STATUSES: Record<LeaveStatus, { word: string; tone: Tone }> = {
  pending: { word: 'Waiting', tone: 'warn' },
  approved: { word: 'Approved', tone: 'good' },
  rejected: { word: 'Declined', tone: 'bad' },
  cancelled: { word: 'Cancelled', tone: 'neutral' },
}

export const leaveStatusWord = (status: LeaveStatus) => STATUSES[status].word

export function LeaveStatusBadge({ s }: { s: LeaveStatus }) {
  return <Badge tone={STATUSES[s].tone}>{STATUSES[s].word}</Badge>
}
