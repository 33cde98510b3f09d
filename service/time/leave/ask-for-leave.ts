/*
 * Turns a wish for leave, or a change to one, into a leave record, and sees to its document, its
 * follow-up jobs and the notices. New and amended requests both pass through `admitted`, which
 * refuses what the weighing doesn't allow before that request is written. Whether the result is
 * approved or pending then decides which jobs are queued and what people are told. An amended
 * request remembers what had been approved, so that going back to it needs no new answer.
 */
import { todayBd } from '../../../model/dates'
import type { LeaveAmendInput, LeaveRequestInput } from '../../../model/time/leave-request'
import { lowerFirst } from '../../../model/words'
import { fileDocument } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keepFile } from '../../kernel/files/keep-file'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { isQuiet } from '../../people'
import { staff } from '../calendar'
import { reviewLeaveLater } from '../reviews/review-jobs'
import { checkAnswersFor } from '../rights'
import { leaveApproved } from './decide-leave'
import { type ApprovedLeave, type Leave, Leaves, LeaveTypes, unchanged } from './leave-records'
import { seenLeave } from './leave-views'
import { tellOthersLater } from './new-approvers'
import { toApprovers, toAsker } from './notices'
import { splitLeave } from './split-leave'
import { keepTaken } from './taken-before'
import { approvesItself, weighLeave } from './weigh-leave'

/** Asks for the caller's own leave, or records what was agreed with somebody they answer for. */
export function askForLeave(
  call: ChangeCall,
  { restUnpaid, ...wish }: Omit<LeaveRequestInput, 'file'>,
  document?: ReceivedFile,
) {
  const split = restUnpaid ? splitLeave(call, { personId: call.me.id, ...wish }) : undefined
  if (!split?.unpaid) return addLeave(call, wish, document)
  // Where two of three days are covered, two requests come of it: one for the two days and one for
  // the unpaid third. The document goes with the covered part, or with the unpaid one if nothing
  // is covered.
  const { covered, unpaid } = split
  const paid = covered && addLeave(call, { ...wish, ...covered }, document)
  const rest = addLeave(call, { ...wish, ...unpaid }, paid ? undefined : document)
  // The caller gets one request back: the covered one while it waits for an answer, else the
  // unpaid one.
  return paid?.status === 'pending' ? paid : rest
}

function addLeave(
  call: ChangeCall,
  { personId = call.me.id, typeId, reason, ...span }: Omit<LeaveRequestInput, 'file' | 'restUnpaid'>,
  document?: ReceivedFile,
) {
  const own = personId === call.me.id
  if (!own) checkAnswersFor(call, personId)
  if (!staff(call).some(({ id }) => id === personId)) refuse('Only people who work here take leave.')
  const { type, span: tidy } = admitted(call, { personId, typeId, ...span })
  if (type.needsDoc && !document) refuse(`${type.name} needs a document. Attach it first.`)

  // Leave entered for somebody else is approved by being entered; one's own is only where its type
  // approves itself.
  const isApproved = !own || approvesItself(call, type)
  const leave = call.records(Leaves).add({
    ...tidy,
    personId,
    typeId,
    paid: type.paid,
    rule: type.rule,
    reason,
    file: '',
    status: isApproved ? 'approved' : 'pending',
    createdAt: call.now.toISOString(),
    decidedBy: own ? '' : call.me.id,
    note: '',
    cancelReason: '',
    quietUntil: '',
  })
  // The document is filed under the leave's id, so the record has to exist first, with `file`
  // still empty.
  if (document) keepDocument(call, leave.id, document)
  if (isApproved) {
    reviewLeaveLater(call, leave)
    tellOthersLater(call, leave)
  }
  if (!own) notify(call, toAsker(call, leave, 'is recorded and approved.'))
  else if (isApproved) notify(call, toApprovers(call, leave, 'takes'))
  else notify(call, toApprovers(call, leave, 'asks for', true))
  // Read again because `keepDocument` may have changed the record since `leave` was made.
  return call.records(Leaves).need(leave.id)
}

/** One's own approved leave waits for its answer again; somebody else's stays approved, and they are told. */
export function amendLeave(call: ChangeCall, id: string, { typeId, reason, ...span }: LeaveAmendInput) {
  const before = seenLeave(call, id)
  const { personId, status } = before
  const own = personId === call.me.id
  if (status !== 'pending' && status !== 'approved') refuse('This request is closed. Ask again instead.')
  // an approval that can still be undone isn't one yet
  const wasApproved = status === 'approved' && !isQuiet(call, before)
  // Leave that begins today counts as started. A request still pending can be changed even after
  // its first day.
  if (wasApproved && before.start <= todayBd(call.now))
    refuse(
      own
        ? 'This leave has started. If you come back early, ask whoever approves it to enter that.'
        : 'This leave has started. If they come back early, open it and choose “Back at work”.',
    )
  // `instead` names the request being replaced, so that the new days are weighed in its place and
  // not on top of it.
  const { type, span: tidy } = admitted(call, { personId, typeId, ...span, instead: id })
  if (type.needsDoc && !before.file) refuse(`${type.name} needs a document. Attach it first.`)
  call.forget(leaveApproved, id)
  // What was last approved, if the request has been waiting since. Where the approval still
  // stands, `before` itself is that.
  const had = wasApproved ? undefined : before.approved
  const isBack = had && isSame(had, { ...tidy, typeId })
  const isApproved = isBack || (own ? approvesItself(call, type) : status === 'approved')
  // Approved for the 10th to 12th and changed to the 14th, a request turns pending and `approved`
  // holds the 10th to 12th. A further change keeps those dates, and returning to them approves it
  // again and clears the field. What `unchanged` gives is spread last, so it overrides the values
  // above it.
  const leave = call.records(Leaves).change(id, {
    ...tidy,
    typeId,
    paid: type.paid,
    rule: type.rule,
    reason,
    status: isApproved ? 'approved' : 'pending',
    quietUntil: '',
    ...(!isApproved && { decidedBy: '', note: '' }),
    approved: isApproved ? undefined : wasApproved ? approvedPart(before) : had,
    ...(isBack && unchanged(had)),
  })
  if (isApproved) {
    keepTaken(call, leave, had)
    reviewLeaveLater(call, leave)
    tellOthersLater(call, leave)
  }
  if (!own) notify(call, toAsker(call, leave, 'has new dates.'))
  else notify(call, toApprovers(call, leave, 'changed their request to', !isApproved))
  return leave
}

const isSame = (one: Days, other: Days) =>
  one.typeId === other.typeId && one.start === other.start && one.end === other.end && one.half === other.half
type Days = Pick<Leave, 'typeId' | 'start' | 'end' | 'half'>

/**
 * `rule` is left out altogether where the leave has none, not stored as undefined.
 */
const approvedPart = ({ start, end, half, typeId, paid, rule, decidedBy }: Leave): ApprovedLeave => ({
  ...{ start, end, half, typeId, paid, decidedBy },
  ...(rule && { rule }),
})

export function attachDocument(call: ChangeCall, id: string, document: ReceivedFile) {
  const { status } = seenLeave(call, id)
  if (status !== 'pending' && status !== 'approved') refuse('This request is closed.')
  return keepDocument(call, id, document)
}

function admitted(call: ChangeCall, wish: Parameters<typeof weighLeave>[1]) {
  const weighed = weighLeave(call, wish)
  // Only the first warning is shown, even if the weighing found several.
  return weighed.ok ? weighed : refuse(weighed.warnings[0] ?? "These days can't be taken.")
}

function keepDocument(call: ChangeCall, id: string, document: ReceivedFile) {
  const leave: Leave = call.records(Leaves).need(id)
  const { id: file } = keepFile(call, document, { owner: `leave:${id}`, access: 'record' })
  // The type may no longer be found, and the paper then gets a general title.
  const { name = 'leave' } = call.records(LeaveTypes).get(leave.typeId) ?? {}
  fileDocument(call, {
    id: PAPER + id,
    type: 'leave_paper',
    title: `Paper for ${lowerFirst(name)}`,
    personId: leave.personId,
    module: 'time',
    file,
  })
  return call.records(Leaves).change(id, { file })
}

/**
 * Stored papers carry this prefix and `requestOfPaper` cuts it off again: 'leave.abc' leads back
 * to request 'abc'. With another prefix, papers already filed would lose their request.
 */
const PAPER = 'leave.'

/** The request that a paper was sent with. */
export function requestOfPaper(call: ReadCall, document: string) {
  const id = document.startsWith(PAPER) ? document.slice(PAPER.length) : ''
  // The lookup goes through `call.seen`, so the link depends on what this caller may see.
  return call.seen(Leaves).get(id) && { page: 'time.leave', params: { id } }
}
