/*
 * Takes worked time off somebody's day, from the request through the decision to giving it back. A
 * deduction is approved at once or waits as pending for an owner, who approves or declines it; the
 * asker may withdraw it while it waits, and an approved one can be given back. `deductionContext`
 * works out what is left and who may act, and `deductTime` and `approveDeduction` rely on its
 * figures. What follows an approval by an owner runs through `deductionApproved`, so until then it
 * can be undone without anybody having been told.
 */
import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { sumOf } from '../../../model/numbers'
import type { Deduction, DeductionContext, NewDeduction } from '../../../model/time/deductions'
import { isReason } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import {
  afterApproval,
  carryOut,
  checkDecision,
  everyone,
  quietTime,
  undoApproval,
  withRole,
} from '../../people'
import { dayJudge } from '../attendance/judged-days'
import { reviewLater } from '../reviews/review-jobs'
import { answersFor, isTimeAdmin, seesTimeOf } from '../rights'
import { type DeductedTime, Deductions } from './deduction-records'

/** What may still be taken off one person's day, and by whom. */
export function deductionContext(call: ReadCall, personId: string, day: string): DeductionContext {
  const person = everyone(call).byId.get(personId) ?? refuse('There is no such person.', 'notfound')
  if (!seesTimeOf(call, personId)) refuse("You can't see this person's attendance.", 'forbidden')
  // The judged `workedMin` is already without approved deductions, which is why they are added
  // back for the view. With 480 minutes worked, 60 approved and 30 waiting, the judge says 420,
  // the view shows 480 worked, and 390 are left.
  const { workedMin, deductedMin, attendance } = dayJudge(call, day, day, personId)(person, day)
  const items = call.seen(Deductions).find({ personId, day })
  const waiting = sumOf(
    items.filter(({ status }) => status === 'pending'),
    ({ minutes }) => minutes,
  )
  // The first reason that applies wins, and an empty one means the caller may go ahead; `mode` is
  // empty exactly when there is a reason.
  const why =
    personId === call.me.id
      ? "You can't take time off your own day."
      : !answersFor(call, personId)
        ? 'Only their manager or the People team can take time off.'
        : !attendance?.out
          ? 'Nothing is counted on this day until there is a check-out.'
          : ''
  return {
    personId,
    name: person.name,
    day,
    workedMin: workedMin + deductedMin,
    deductedMin,
    leftMin: Math.max(0, workedMin - waiting),
    mode: why ? '' : isTimeAdmin(call) ? 'now' : 'owner',
    why,
    items: items.map(item => deductionView(call, item)),
  }
}

/** Managers ask an owner; owners and the People team take the time off at once. */
export function deductTime(
  call: ChangeCall,
  { personId, day, wholeDay = false, minutes = 0, reason, reviewId = '' }: NewDeduction,
) {
  const { mode, why, leftMin, name } = deductionContext(call, personId, day)
  if (!mode) refuse(why, 'forbidden')
  // For a whole day `minutes` is ignored. What is left already excludes waiting requests, so the
  // same time can't be asked for twice.
  const taken = wholeDay ? leftMin : minutes
  if (taken < 1) refuse(wholeDay ? 'Nothing is left on this day.' : 'Say how much time.')
  if (taken > leftMin) refuse(`Only ${durationText(leftMin)} is left on this day.`)
  const now = call.now.toISOString()
  const isNow = mode === 'now'
  const deduction = call.records(Deductions).add({
    personId,
    day,
    minutes: taken,
    wholeDay,
    reason,
    reviewId,
    status: isNow ? 'approved' : 'pending',
    requestedBy: call.me.id,
    requestedAt: now,
    decidedBy: isNow ? call.me.id : '',
    decidedAt: isNow ? now : '',
    declineReason: '',
    withdrawnBy: '',
    withdrawnAt: '',
    withdrawReason: '',
    theirSide: '',
  })
  // Taken off at once, the person hears of it now. A request goes to the owners alone, and the day
  // stays as it is.
  if (isNow) dayChanged(call, deduction, 'taken off')
  else
    notify(call, {
      to: withRole(call, 'owner'),
      kind: 'time',
      event: 'deduction.asked',
      about: personId,
      text: `${call.me.name} asks to take ${durationText(taken)} off ${name}'s ${shortDay(day, true)}.`,
      link: `time.deduction?id=${deduction.id}`,
    })
  return deduction
}

export function approveDeduction(call: ChangeCall, id: string, undo?: boolean) {
  const { minutes, personId, day, ...decided } = decidedDeduction(call, id)
  const { workedMin, deductedMin } = deductionContext(call, personId, day)
  // Compares with the time left after approved deductions, not with `leftMin`, which already
  // leaves out this waiting request. With 480 worked, 60 approved and 120 asked for here, the
  // limit is 420; `leftMin` would say 300.
  if (minutes > workedMin - deductedMin) refuse('The day has fewer hours by now. Decline it instead.')
  const deduction = call
    .records(Deductions)
    .change(id, { status: 'approved', ...decided, quietUntil: quietTime(call, undo) })
  // Neither the person nor the asker is told here; that is left to `deductionApproved`.
  return { ...deductionView(call, deduction), ...carryOut(call, deductionApproved, deduction) }
}

export const deductionApproved = afterApproval('time.deduction.approved', (call, id) => {
  // Read anew by id, since this may run some time after the approval.
  const deduction = call.records(Deductions).need(id)
  dayChanged(call, deduction, 'taken off')
  tellAsker(call, deduction, 'approved')
})

export function undoDeduction(call: ChangeCall, id: string) {
  const before = call.seen(Deductions).need(id)
  // Must come before the change below: it refuses once the news is out, and the record then stays
  // approved.
  undoApproval(call, deductionApproved, before, {
    isApproved: before.status === 'approved',
    late: 'They have been told already. Give the time back instead.',
  })
  call.records(Deductions).change(id, { status: 'pending', decidedBy: '', decidedAt: '', quietUntil: '' })
}

export function declineDeduction(call: ChangeCall, id: string, declineReason: string) {
  const { decidedBy, decidedAt } = decidedDeduction(call, id)
  const deduction = call
    .records(Deductions)
    .change(id, { status: 'declined', declineReason, decidedBy, decidedAt })
  // Only the asker hears of it: a waiting request never changed the day, so there is nothing to
  // look at again.
  tellAsker(call, deduction, `declined: ${declineReason}`)
  return deduction
}

function decidedDeduction(call: ChangeCall, id: string) {
  const before = call.seen(Deductions).need(id)
  // A deduction that is no longer pending counts as not waiting, so approving and declining share
  // one check against deciding twice.
  const { by, at } = checkDecision(call, before, { waits: before.status === 'pending' })
  const { minutes, personId, day } = before
  return { minutes, personId, day, decidedBy: by, decidedAt: at }
}

const tellAsker = (call: ChangeCall, deduction: Rec<DeductedTime>, outcome: string) =>
  notify(call, {
    to: deduction.requestedBy,
    kind: 'time',
    event: 'deduction.answered',
    text: `Taking ${amountText(deduction)} is ${outcome}.`,
    link: `time.deduction?id=${deduction.id}`,
  })

/** Takes back a request that waits, or gives the time back. */
export function giveTimeBack(call: ChangeCall, id: string, withdrawReason: string) {
  const before = call.seen(Deductions).need(id)
  if (!rightsOn(call, before).withdraw) refuse("You can't take this back.", 'forbidden')
  // A waiting request may be withdrawn without a reason; time that was approved needs one, because
  // the person reads it in the message.
  if (before.status === 'approved' && !isReason(withdrawReason)) refuse('Say in a few words why.')
  const deduction = call.records(Deductions).change(id, {
    status: 'withdrawn',
    withdrawReason,
    withdrawnBy: call.me.id,
    withdrawnAt: call.now.toISOString(),
  })
  // If the follow-up of the approval could still be dropped, the person never heard of the
  // deduction, and telling them that time was given back would only confuse. For time taken off at
  // once there is no follow-up to drop, so they count as told.
  const isTold = !call.forget(deductionApproved, id)
  if (before.status === 'approved' && isTold) dayChanged(call, deduction, 'given back')
  return deduction
}

export function answerDeduction(call: ChangeCall, id: string, theirSide: string) {
  if (!rightsOn(call, call.seen(Deductions).need(id)).reply)
    refuse('Only they can add their side.', 'forbidden')
  return call.records(Deductions).change(id, { theirSide })
}

export function deductionView(call: ReadCall, deduction: Rec<DeductedTime>): Deduction {
  const { nameOf } = everyone(call)
  // Drops internal fields. The names below must come after `rest` to replace the ids in it, while
  // `rightsOn` gets the untouched record because it compares ids.
  const { rev: _rev, seq: _seq, reviewId: _review, quietUntil: _quiet, ...rest } = deduction
  return {
    ...rest,
    name: nameOf(deduction.personId),
    requestedBy: nameOf(deduction.requestedBy),
    decidedBy: nameOf(deduction.decidedBy),
    withdrawnBy: nameOf(deduction.withdrawnBy),
    can: rightsOn(call, deduction),
  }
}

/**
 * Rights depend on the status: deciding needs a waiting request, replying an approved one. Nobody
 * decides on their own day or gives themselves time back, not even an owner.
 */
function rightsOn(call: ReadCall, { personId, status, requestedBy }: DeductedTime) {
  const isWaiting = status === 'pending'
  const isOwner = call.me.role === 'owner' && personId !== call.me.id
  return {
    approve: isWaiting && isOwner,
    decline: isWaiting && isOwner,
    withdraw:
      (isWaiting && requestedBy === call.me.id) ||
      (status === 'approved' && personId !== call.me.id && isTimeAdmin(call)),
    reply: status === 'approved' && personId === call.me.id,
  }
}

const amountText = ({ minutes, day }: DeductedTime) => `${durationText(minutes)} off ${shortDay(day, true)}`

/** Tells them, and looks at the day and its week anew with the hours that are left. */
function dayChanged(call: ChangeCall, deduction: Rec<DeductedTime>, done: 'taken off' | 'given back') {
  const { id, personId, day, minutes, reason, withdrawReason } = deduction
  // Needs the record as it is after the change: when time is given back, `withdrawReason` has only
  // just been saved.
  const why = done === 'taken off' ? reason : withdrawReason
  reviewLater(call, personId, day)
  notify(call, {
    to: personId,
    kind: 'time',
    event: 'deduction.yours',
    text: `${durationText(minutes)} of your ${shortDay(day, true)} ${minutes === 1 ? 'is' : 'are'} ${done}: ${why}`,
    link: `time.deduction?id=${id}`,
  })
}
