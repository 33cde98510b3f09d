/*
 * Builds the act that cancels somebody's own leave, worded by whether all of it goes or only a
 * change they asked for.
 */
import { rangeWithYear } from '../../../model/dates'
import { LEAVE_STATUSES, type LeaveRequest } from '../../../model/time/leave-request'
import { daysText } from '../../../model/words'
import { act, type Work } from '../../kernel/skill'

/** Takes back one's own leave. */
export function withdrawalOf(
  { today }: Work,
  { id, rev, start, end, typeName, days, status, wasApproved }: LeaveRequest,
  reason = '',
) {
  const span = rangeWithYear(start, end, today)
  // Holds the approved days, as text, only while a change to them is pending. Withdrawing then
  // takes back the change alone, so the title says so and a detail names the days that stay.
  const kept = status === 'pending' && wasApproved && rangeWithYear(wasApproved.start, wasApproved.end, today)
  return act('time.leave.cancel', [id, reason, rev], {
    title: kept ? `Withdraw your change of leave to ${span}` : `Withdraw your leave of ${span}`,
    details: [
      { k: 'Kind', v: typeName },
      { k: 'Days', v: `${span} (${daysText(days)})` },
      { k: 'Status', v: LEAVE_STATUSES[status].word },
      ...(kept ? [{ k: 'Stays approved', v: `${kept}. To cancel that as well, say so after this` }] : []),
      ...(reason ? [{ k: 'Reason', v: reason }] : []),
    ],
    show: { page: 'time.leave', params: { id } },
    // approved days are gone until somebody approves them anew
    weight: 'danger',
  })
}
