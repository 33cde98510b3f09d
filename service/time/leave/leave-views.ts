/*
 * Turns stored leave into what one caller is shown of it, with what they may do about it. What
 * doesn't depend on a single request is read once, and the function that comes back uses it for
 * each. Who is looking decides much of the outcome: the same record can be waiting for whoever
 * asked and approved for whoever answered.
 */
import { todayBd } from '../../../model/dates'
import { leaveDays } from '../../../model/time/leave'
import type { LeaveRequest } from '../../../model/time/leave-request'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone, scopes } from '../../people'
import { workdays } from '../calendar'
import { longInARow } from './in-a-row'
import { type ApprovedLeave, type Leave, Leaves, LeaveTypes } from './leave-records'
import { takenBefore, takenText } from './taken-before'

/** One's own request, or that of somebody one answers for. */
export const seenLeave = (call: ReadCall, id: string) => call.seen(Leaves).need(id)

/** Requests as the caller may see them: their own, and those of people they answer for. */
export function leaveViews(call: ReadCall) {
  const { nameOf } = everyone(call)
  const scopeOf = scopes(call, 'time')
  // Removed kinds are in here too, so old requests keep their name and colour.
  const types = new Map(
    call
      .records(LeaveTypes)
      .find()
      .map(type => [type.id, type]),
  )
  const workdaysOf = workdays(call)
  const today = todayBd(call.now)
  const now = call.now.toISOString()
  // nobody stands above an owner
  const isOwner = call.me.role === 'owner'

  return (leave: Rec<Leave>): LeaveRequest => {
    const { id, rev, personId, typeId, start, end, half, paid, reason, createdAt } = leave
    const type = types.get(typeId)
    const mine = personId === call.me.id
    const answers = !mine && ['all', 'manager'].includes(scopeOf(personId))
    // Within the undo window the requester still reads "pending", with no name of who decided. An
    // answer of one's own is shown at once.
    const isQuiet = mine && leave.quietUntil > now && leave.decidedBy !== personId
    const status = isQuiet ? 'pending' : leave.status
    const started = start <= today
    const canCancel = mine
      ? status === 'pending' || (status === 'approved' && (!started || isOwner))
      : answers && status === 'approved'
    // This goes by the stored status, not the one shown: an approval within its window is no
    // longer checked.
    const taken = leave.status === 'pending' && takenText(takenBefore(call, leave))
    const long = leave.status === 'pending' && type && longInARow(call, leave, type)
    // Ending early needs two dates at least: one day to keep and one to give back.
    return {
      id,
      rev,
      personId,
      name: nameOf(personId),
      typeId,
      typeName: type?.name ?? '',
      color: type?.color ?? '',
      start,
      end,
      half,
      days: type ? leaveDays(leave.rule ?? type.rule, leave, workdaysOf(personId)) : 0,
      paid,
      reason,
      status,
      note: leave.note,
      decidedBy: isQuiet ? '' : nameOf(leave.decidedBy),
      cancelReason: leave.cancelReason,
      createdAt,
      mine,
      started,
      hasFile: Boolean(leave.file),
      ...(leave.approved && { wasApproved: approvedSpan(leave.approved) }),
      ...(taken && { taken }),
      ...(long && { longInARow: long }),
      canDecide: status === 'pending' && (answers || (mine && isOwner)),
      canCancel,
      canEnd: canCancel && status === 'approved' && started && start < end,
    }
  }
}

const approvedSpan = ({ typeId, start, end, half }: ApprovedLeave) => ({ typeId, start, end, half })
