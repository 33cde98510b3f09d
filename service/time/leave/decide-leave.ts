import { addDays, dayRangeText, shortDay, todayBd } from '../../../model/dates'
import { givenName } from '../../../model/names'
import { isReason } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import {
  afterApproval,
  carryOut,
  checkDecision,
  checkIsAsSeen,
  everyone,
  isQuiet,
  quietTime,
  undoApproval,
} from '../../people'
import { reviewLeaveLater } from '../reviews/review-jobs'
import { type ApprovedLeave, Leaves, unchanged } from './leave-records'
import { leaveViews, seenLeave } from './leave-views'
import { tellOthersLater } from './new-approvers'
import { toApprovers, toAsker } from './notices'
import { keepTaken, takenBefore, takenText } from './taken-before'

interface Decision {
  verdict: 'approve' | 'reject'
  note: string
  /** the `rev` that was on the screen */
  seen: number | undefined
  /** whether an approval can be undone for a moment */
  undo?: boolean
  /** whether they saw what was taken already, as it was approved before */
  taken?: boolean
}

/** Answers a request, wherever it was shown; tells for how many seconds that can be undone. */
export function decideLeave(
  call: ChangeCall,
  id: string,
  { verdict, note, seen, undo = false, taken = false }: Decision,
) {
  const leave = seenLeave(call, id)
  const { status, personId, decidedBy } = leave
  checkDecision(call, leave, {
    waits: status === 'pending',
    // whoever takes it back stands there as well
    decidedBy: status === 'cancelled' ? '' : decidedBy,
    seen,
    about: personId,
  })
  if (verdict === 'approve') {
    const unseen = taken ? '' : takenText(takenBefore(call, leave))
    if (unseen) refuse(`${unseen} To approve the change all the same, open the request.`)
    return approveLeave(call, id, { note, undo })
  }
  declineLeave(call, id, note)
  return { undoSeconds: 0 }
}

function approveLeave(call: ChangeCall, id: string, { note, undo }: { note: string; undo: boolean }) {
  const quietUntil = quietTime(call, undo)
  const leave = call
    .records(Leaves)
    .change(id, { status: 'approved', decidedBy: call.me.id, note, quietUntil })
  reviewLeaveLater(call, leave)
  return carryOut(call, leaveApproved, leave)
}

export const leaveApproved = afterApproval('time.leave.approved', (call, id) => {
  const leave = call.records(Leaves).need(id)
  keepTaken(call, leave)
  tellOthersLater(call, leave)
  notify(call, toAsker(call, leave, `is approved${leave.note && `: ${leave.note}`}.`))
})

function declineLeave(call: ChangeCall, id: string, note: string) {
  if (!note) refuse('Say why, so they know what to change.')
  const before = seenLeave(call, id)
  if (before.approved) {
    // whoever asks later what became of it finds only this leave
    const why = `The change to ${dayRangeText(before.start, before.end)} is declined: ${note}`
    const kept = keepApproved(call, id, before.approved, why)
    return notify(call, toAsker(call, kept, `stays as it was approved. Your change is declined: ${note}`))
  }
  const leave = call.records(Leaves).change(id, { status: 'rejected', decidedBy: call.me.id, note })
  notify(call, toAsker(call, leave, `is declined: ${note}`))
}

/** Of approved leave only the change is off. */
function keepApproved(call: ChangeCall, id: string, approved: ApprovedLeave, note = '') {
  const leave = call.records(Leaves).change(id, { ...unchanged(approved), note })
  reviewLeaveLater(call, leave)
  return leave
}

/** Takes an approval back before whoever asked has heard of it. */
export function undoLeave(call: ChangeCall, id: string) {
  const before = seenLeave(call, id)
  undoApproval(call, leaveApproved, before, {
    isApproved: before.status === 'approved',
    late: `${givenName(everyone(call).nameOf(before.personId))} has been told already. Withdraw the leave instead.`,
  })
  const leave = call
    .records(Leaves)
    .change(id, { status: 'pending', decidedBy: '', note: '', quietUntil: '' })
  reviewLeaveLater(call, leave)
}

/** Cancels one's own leave, or withdraws that of somebody the caller answers for. Of a change that waits, only the change goes. */
export function cancelLeave(call: ChangeCall, id: string, reason: string, seen?: number) {
  const before = seenLeave(call, id)
  if (seen !== undefined) checkIsAsSeen(before, seen)
  const { mine, canCancel } = leaveViews(call)(before)
  if (!canCancel) refuse("This leave can't be cancelled any more.", 'forbidden')
  if (!mine && before.start <= todayBd(call.now) && !isReason(reason))
    refuse('It has started. Say in a few words why it is withdrawn.')
  call.forget(leaveApproved, id)
  const had = before.status === 'pending' || isQuiet(call, before) ? before.approved : undefined
  if (had) {
    const kept = keepApproved(call, id, had)
    const why = `stays as it was approved. Your change is withdrawn${reason && `: ${reason}`}.`
    return notify(call, mine ? toApprovers(call, kept, 'keeps') : toAsker(call, kept, why))
  }
  const leave = call.records(Leaves).change(id, {
    status: 'cancelled',
    decidedBy: call.me.id,
    cancelReason: reason,
    quietUntil: '',
  })
  if (before.status === 'approved') reviewLeaveLater(call, leave)
  notify(
    call,
    mine
      ? toApprovers(call, leave, 'cancelled')
      : toAsker(call, leave, `is withdrawn${reason && `: ${reason}`}.`),
  )
}

/** Somebody is back early: what they took stays leave, and the days from then on are given back. */
export function endLeave(call: ChangeCall, id: string, back: string) {
  const before = seenLeave(call, id)
  if (!leaveViews(call)(before).canEnd) refuse("This leave can't be ended early any more.", 'forbidden')
  const { start, end } = before
  if (back <= start || end < back)
    refuse(`Choose a day from ${shortDay(addDays(start, 1))} to ${shortDay(end)}, or withdraw all of it.`)
  const leave = call.records(Leaves).change(id, { end: addDays(back, -1) })
  reviewLeaveLater(call, before)
  notify(call, toAsker(call, leave, `ends early: you are back at work from ${shortDay(back, true)}.`))
  return leave
}

/** Nobody waits for an answer to somebody who has left. */
export function closeRequestsOf(call: ChangeCall, person: string) {
  const leaves = call.records(Leaves)
  for (const { id, approved } of leaves.find({ personId: person, status: 'pending' }))
    if (approved) keepApproved(call, id, approved)
    else leaves.change(id, { status: 'cancelled', cancelReason: 'No longer with the company' })
}
