import { rangeWithYear } from '../../../model/dates'
import { LEAVE_STATUSES, type LeaveRequest } from '../../../model/time/leave-request'
import { daysText } from '../../../model/words'
import { act, type Work } from '../../kernel/skill'

/** Takes back one's own leave. */
export function withdrawalOf(
  { today }: Work,
  { id, rev, start, end, typeName, days, status }: LeaveRequest,
  reason = '',
) {
  const span = rangeWithYear(start, end, today)
  return act('time.leave.cancel', [id, reason, rev], {
    title: `Withdraw your leave of ${span}`,
    details: [
      { k: 'Kind', v: typeName },
      { k: 'Days', v: `${span} (${daysText(days)})` },
      { k: 'Status', v: LEAVE_STATUSES[status].word },
      ...(reason ? [{ k: 'Reason', v: reason }] : []),
    ],
    show: { page: 'time.leave', params: { id } },
    // approved days are gone until somebody approves them anew
    weight: 'danger',
  })
}
