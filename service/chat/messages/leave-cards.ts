/*
 * Shows leave requests as cards in chat and lets them be decided from there. Reading goes through
 * call.seen and the right to get leave, so a request outside the caller's view gives no card.
 * leaveViews adds what a card needs, and cardOf puts it into words.
 */
import type { MessageCard } from '../../../model/chat/chat'
import { dayRangeText } from '../../../model/dates'
import { LEAVE_STATUSES, type LeaveRequest } from '../../../model/time/leave-request'
import { daysText } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { checkMayCall, mayCall } from '../../kernel/rights'
import { decideLeave, Leaves, leaveViews } from '../../time'

/** Leave that was shared; nothing for whom it doesn't concern. */
export function leaveCard(call: ReadCall, id: string) {
  const leave = mayCall(call, call.me, 'time.leave.get') && call.seen(Leaves).get(id)
  return leave ? cardOf(call, leaveViews(call)(leave)) : undefined
}

/** The caller's own leave, the newest first, and what waits for their answer. */
export function shareableLeave(call: ReadCall, text: string, most: number) {
  if (!mayCall(call, call.me, 'time.leave.get')) return []
  const leaves = call.seen(Leaves)
  // Every word has to occur somewhere in name, type or the added word "leave", in any order. Empty
  // text gives one empty word, which matches everything.
  const words = text.toLowerCase().split(/\s+/)
  // Own leave comes first, so the limit cuts off other people's requests before it.
  return [
    ...leaves.find({ personId: call.me.id }, { by: 'start', down: true }),
    ...leaves.find({ personId: { not: call.me.id }, status: 'pending' }, { by: 'start' }),
  ]
    .map(leaveViews(call))
    .filter(({ name, typeName }) =>
      words.every(word => `${name} ${typeName} leave`.toLowerCase().includes(word)),
    )
    .slice(0, most)
    .map(leave => cardOf(call, leave))
}

export function decideSharedLeave(
  call: ChangeCall,
  id: string,
  verdict: 'approve' | 'reject',
  note: string,
  seen: number,
) {
  checkMayCall(call, 'time.leave.decide')
  // the card says what was taken already
  decideLeave(call, id, { verdict, note, seen, taken: true })
  // Read again after the decision, so the card carries the new status and rev.
  return cardOf(call, leaveViews(call)(call.records(Leaves).need(id)))
}

function cardOf(call: ReadCall, leave: LeaveRequest): MessageCard {
  const { id, rev, name, typeName, start, end, days, reason, status, canDecide, taken, longInARow } = leave
  // Empty parts are dropped before joining, so a request without a reason leaves no stray
  // separator. The rev is handed out only to somebody who can decide this request and may call the
  // decision.
  return {
    ...{ type: 'leave', id, title: `${name}: ${typeName}`, status: LEAVE_STATUSES[status] },
    sub: [dayRangeText(start, end), daysText(days), reason && `“${reason}”`, taken, longInARow]
      .filter(Boolean)
      .join(' · '),
    link: { page: 'time.leave', params: { id } },
    decidable: canDecide && mayCall(call, call.me, 'time.leave.decide') ? { rev } : undefined,
  }
}
