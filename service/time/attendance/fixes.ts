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
export function askForFix(call: ChangeCall, wish: Pick<Fix, 'day' | 'in' | 'out' | 'reason'>) {
  const personId = call.me.id
  if (!wish.in && !wish.out) refuse('Give the time you came in or left.')
  if (!wish.reason) refuse('Say what happened, so your manager knows.')
  if (wish.day > todayBd(call.now)) refuse("That day hasn't come yet.")
  checkPast(call, withTimes(call, timesAfter(call, { ...wish, personId }), 'fix'))
  for (const { id } of call.records(Fixes).find({ personId, day: wish.day, status: 'pending' }))
    call.records(Fixes).change(id, { status: 'cancelled' })

  const approvers = approversOf(call, personId, 'time.fix.decide')
  const isOwn = approvers.includes(personId) || call.me.role === 'owner'
  const fix = call.records(Fixes).add({
    ...wish,
    personId,
    status: isOwn ? 'approved' : 'pending',
    note: '',
    askedAt: call.now.toISOString(),
    decidedBy: isOwn ? personId : '',
  })
  if (isOwn) apply(call, fix)
  else
    notify(call, {
      to: approvers,
      kind: 'time',
      event: 'fix.asked',
      text: `${everyone(call).nameOf(personId)} asks to fix ${fixText(fix)}.`,
      link: 'time.approvals',
      buttons: { approve: ['time.fix.decide', fix.id, 'approve', ''] },
    })
  return fix
}

export function decideFix(call: ChangeCall, id: string, isApproved: boolean, note: string, undo?: boolean) {
  const before = call.records(Fixes).need(id)
  const { personId, status: was } = before
  if (!approversOf(call, personId, 'time.fix.decide').includes(call.me.id) && call.me.role !== 'owner')
    refuseUnseen()
  const { by: decidedBy } = checkDecision(call, before, { waits: was === 'pending', about: personId })
  if (isApproved) return approveFix(call, before, { note, decidedBy, quietUntil: quietTime(call, undo) })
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

function waitAgain(call: ChangeCall, id: string) {
  call.records(Fixes).change(id, { status: 'pending', note: '', decidedBy: '', quietUntil: '' })
}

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
  if (known && !replaces(known.in, wish.in) && !replaces(known.out, wish.out)) return undefined
  return call
    .records(AttendanceChanges)
    .find({ personId, day })
    .findLast(({ at }) => at > askedAt)
}

export function withdrawFix(call: ChangeCall, id: string) {
  const { personId, status } = call.records(Fixes).need(id)
  if (personId !== call.me.id) refuseUnseen()
  if (status !== 'pending' && !call.forget(fixApproved, id)) refuse('This request has been answered already.')
  call.records(Fixes).change(id, { status: 'cancelled' })
}

/** "Mon 6 Jul: in 08:00, out 17:05", for whoever approves it from a single line */
export const fixText = ({ day, in: came, out }: Pick<Fix, 'day' | 'in' | 'out'>) =>
  `${shortDay(day, true)}: ${[came && `in ${came}`, out && `out ${out}`].filter(Boolean).join(', ')}`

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
  const known = attendanceOn(call, personId, day)
  return { personId, day, in: came || timeOf(known?.in), out: out || timeOf(known?.out) }
}
