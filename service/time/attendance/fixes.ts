/*
 * Takes a request to correct a day's times from asking, through a decision, to the attendance
 * record. A request waits as pending unless the asker may decide it themselves, in which case the
 * times are saved at once. Approval by somebody else changes the request's status and leaves the
 * rest to fixApproved, which saves the times and tells the asker. Whether the day was corrected by
 * hand meanwhile is checked at approval and again in fixApproved, because the day can change
 * between the two.
 */
import { shortDay, todayBd } from '../../../model/dates'
import type { AttendanceFix } from '../../../model/time/attendance'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import {
  afterApproval,
  carryOut,
  checkDecision,
  everyone,
  isQuiet,
  quietTime,
  undoApproval,
} from '../../people'
import { approversOf } from '../leave/approvers'
import { reviewLater } from '../reviews/review-jobs'
import { AttendanceChanges, type Fix, Fixes, type Mark, timeOf } from './attendance-records'
import { checkPast, setDayTimes, withTimes } from './correct-day'
import { attendanceOn } from './punch'

/** Asks the manager to set a day's times; counts at once where nobody is above. */
export function askForFix(call: ChangeCall, asked: Pick<Fix, 'day' | 'in' | 'out' | 'reason'>) {
  const personId = call.me.id
  if (!asked.in && !asked.out) refuse('Give the time you came in or left.')
  if (!asked.reason) refuse('Say what happened, so your manager knows.')
  if (asked.day > todayBd(call.now)) refuse("That day hasn't come yet.")
  const waiting = call.records(Fixes).find({ personId, day: asked.day, status: 'pending' })
  const { replaced, ...times } = replacing(waiting, asked)
  const wish = { ...asked, ...times }
  // Checks the whole day as it would end up, with the recorded time standing in for a side that
  // isn't asked for, before any waiting request is cancelled.
  checkPast(call, withTimes(call, timesAfter(call, { ...wish, personId }), 'fix'))
  for (const { id } of replaced) call.records(Fixes).change(id, { status: 'cancelled' })

  const approvers = approversOf(call, personId, 'time.fix.decide')
  // An approver asking for themselves, or an owner, has nobody to wait for: the request is stored
  // as approved by them and applied within this call, without going through fixApproved.
  const isOwn = approvers.includes(personId) || call.me.role === 'owner'
  const fix = call.records(Fixes).add({
    ...wish,
    personId,
    status: isOwn ? 'approved' : 'pending',
    note: '',
    askedAt: call.now.toISOString(),
    decidedBy: isOwn ? personId : '',
    replaces: replaced.map(({ id }) => id),
  })
  if (isOwn) apply(call, fix)
  else
    notify(call, {
      to: approvers,
      kind: 'time',
      event: 'fix.asked',
      text: `${everyone(call).nameOf(personId)} asks to fix ${fixText(call, fix)}.`,
      link: 'time.approvals',
      buttons: { approve: ['time.fix.decide', fix.id, 'approve', ''] },
    })
  return fix
}

type Times = Pick<Fix, 'in' | 'out'>

/** Who asks for the same time once more means that in place of what waits, and keeps what else they asked for with it. */
export function replacing<One extends Times>(waiting: One[], asked: Times) {
  // A waiting request is replaced when both name the same side. If in 09:00 and out 17:00 wait and
  // just in 08:30 is asked, the result is in 08:30, out 17:00. If just out 17:00 waits, nothing
  // overlaps and both requests stand side by side.
  const replaced = waiting.filter(one => (one.in && asked.in) || (one.out && asked.out))
  const [earlier] = replaced
  return { replaced, in: asked.in || (earlier?.in ?? ''), out: asked.out || (earlier?.out ?? '') }
}

export function decideFix(call: ChangeCall, id: string, isApproved: boolean, note: string, undo?: boolean) {
  const before = call.records(Fixes).need(id)
  const { personId, status: was } = before
  if (!approversOf(call, personId, 'time.fix.decide').includes(call.me.id) && call.me.role !== 'owner')
    refuseUnseen()
  const { by: decidedBy } = checkDecision(call, before, { waits: was === 'pending', about: personId })
  if (isApproved) return approveFix(call, before, { note, decidedBy, quietUntil: quietTime(call, undo) })
  // Needed for a decline, as the asker reads it in the message. An approval may have an empty
  // note, which is what the notification's button sends.
  if (!note) refuse('Say why, so they know.')
  tellAsker(
    call,
    call.records(Fixes).change(id, { status: 'rejected', note, decidedBy }),
    `declined: ${note}`,
  )
  return { undoSeconds: 0 }
}

function approveFix(
  call: ChangeCall,
  before: Rec<Fix>,
  answer: Pick<Fix, 'note' | 'decidedBy' | 'quietUntil'>,
) {
  const correction = correctionSince(call, before)
  if (correction)
    refuse(
      `${everyone(call).nameOf(correction.by)} corrected this day after they asked. Decline this, or correct the day in Attendance.`,
      'stale',
    )
  // refused now, not when nobody looks any more
  checkPast(call, withTimes(call, timesAfter(call, before), 'fix'))
  // The day itself is untouched so far. While isQuiet holds for the stored fix, fixView still
  // shows the asker a pending request.
  const fix = call.records(Fixes).change(before.id, { status: 'approved', ...answer })
  return carryOut(call, fixApproved, fix)
}

export const fixApproved = afterApproval('time.fix.approved', (call, id) => {
  const fix = call.records(Fixes).need(id)
  // somebody corrected the day while this could be undone
  if (correctionSince(call, fix)) return waitAgain(call, id)
  apply(call, fix)
  tellAsker(call, fix, 'approved')
})

export function undoFix(call: ChangeCall, id: string) {
  const fix = call.records(Fixes).need(id)
  undoApproval(call, fixApproved, fix, {
    isApproved: fix.status === 'approved',
    late: 'They have been told already. Correct the day in Attendance instead.',
  })
  waitAgain(call, id)
}

/**
 * Clears the answer but leaves askedAt, so corrections made since the person first asked still
 * count at the next approval.
 */
function waitAgain(call: ChangeCall, id: string) {
  call.records(Fixes).change(id, { status: 'pending', note: '', decidedBy: '', quietUntil: '' })
}

/**
 * The replacement spares a doubled full stop: a note "Wrong day." would otherwise end the sentence
 * with two.
 */
const tellAsker = (call: ChangeCall, { personId, day }: Fix, outcome: string) =>
  notify(call, {
    to: personId,
    kind: 'time',
    event: 'fix.answered',
    text: `Your fix for ${shortDay(day, true)} is ${outcome}.`.replace(/\.\.$/, '.'),
    link: 'time.attendance',
  })

/** Whoever corrected the day since they asked knew of more than the request says. */
function correctionSince(call: ChangeCall, { personId, day, askedAt, ...wish }: Fix) {
  const known = attendanceOn(call, personId, day)
  const replaces = (mark: Mark | undefined, time: string) =>
    time && mark?.source === 'manual' && timeOf(mark) !== time
  // A correction matters where a manual mark differs from a time that was asked for. With in 08:30
  // entered by hand, a request for in 08:00 goes on to look for a change after askedAt, while one
  // for just the out time doesn't. A day without attendance is looked up too, since its record may
  // have been removed.
  if (known && !replaces(known.in, wish.in) && !replaces(known.out, wish.out)) return undefined
  return call
    .records(AttendanceChanges)
    .find({ personId, day })
    .findLast(({ at }) => at > askedAt)
}

/** Whoever undoes having asked is back at what they asked for before. */
export function withdrawFix(call: ChangeCall, id: string, isUndone: boolean) {
  const { personId, status, replaces = [] } = call.records(Fixes).need(id)
  if (personId !== call.me.id) refuseUnseen()
  // An approved request can still be withdrawn as long as forget drops its fixApproved work;
  // otherwise the answer stands.
  if (status !== 'pending' && !call.forget(fixApproved, id)) refuse('This request has been answered already.')
  call.records(Fixes).change(id, { status: 'cancelled' })
  // A plain withdrawal leaves the replaced requests cancelled; undoing the asking brings them back
  // to pending.
  if (isUndone) for (const earlier of replaces) call.records(Fixes).change(earlier, { status: 'pending' })
}

/** "Mon 6 Jul: in 08:00 in place of 08:46, out 17:05", for whoever approves it from a single line */
export function fixText(call: ReadCall, { personId, day, ...times }: Fix) {
  const known = attendanceOn(call, personId, day)
  return `${shortDay(day, true)}: ${fixTimes(times, { in: timeOf(known?.in), out: timeOf(known?.out) })}`
}

export const fixTimes = (times: Times, recorded?: Times) =>
  [
    times.in && `in ${insteadOf(times.in, recorded?.in)}`,
    times.out && `out ${insteadOf(times.out, recorded?.out)}`,
  ]
    .filter(Boolean)
    .join(', ')

export const insteadOf = (time: string, recorded = '') =>
  recorded && recorded !== time ? `${time} in place of ${recorded}` : time

export const fixView = (call: ReadCall, fix: Rec<Fix>): AttendanceFix => {
  const { id, personId, day, in: came, out, reason, note } = fix
  const status = personId === call.me.id && isQuiet(call, fix) ? 'pending' : fix.status
  return { id, day, in: came, out, reason, status, note, name: everyone(call).nameOf(personId) }
}

function apply(call: ChangeCall, fix: Fix) {
  setDayTimes(call, timesAfter(call, fix), 'fix', fix.reason)
  reviewLater(call, fix.personId, fix.day)
}

/** A time that isn't asked for stays as the day has it. */
function timesAfter(
  call: ReadCall,
  { personId, day, in: came, out }: Pick<Fix, 'personId' | 'day' | 'in' | 'out'>,
) {
  // Read when called, not when the request was made, so a check-out recorded after somebody asked
  // for a new in time is kept.
  const known = attendanceOn(call, personId, day)
  return { personId, day, in: came || timeOf(known?.in), out: out || timeOf(known?.out) }
}
