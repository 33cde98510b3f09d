/*
 * Handles what happens to a document after it was sent: reminders, archiving and withdrawal.
 * Archiving is for what went to several and can be undone; withdrawal is for letters as well and
 * is final. `withdraw` makes the checks for a person's own choice and then calls `takeBack`, which
 * other code may call directly and which carries the change to the reference, the record, the
 * signing and the copies.
 */
import { takeBackDocument } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { checkIsNotOneself } from '../../people'
import { stopSigning } from '../../signing'
import { References } from '../numbers/references'
import { showOrHide } from './copies'
import { Copies, type IssuedDocument, IssuedDocuments } from './issued-documents'
import { endProbationAsBefore } from './longer-probation'
import { managesSending, openCopies } from './reach'
import { paperOf } from './send-file'

/**
 * In milliseconds: 12 × 3,600,000 = 43,200,000.
 */
const REMINDED_FOR = 12 * 3_600_000

/** Reminds whoever hasn't read or confirmed it, nobody twice in half a day. */
export function remind(call: ChangeCall, id: string) {
  const issued = call.seen(IssuedDocuments).need(id)
  const { title, needsAck, status, archived } = issued
  if (status === 'withdrawn' || archived) refuse('They no longer see this document.', 'stale')
  const copies = call.records(Copies)
  const since = new Date(call.now.getTime() - REMINDED_FOR).toISOString()
  // A copy starts with an empty `reminded`, which sorts before any time, so a first reminder
  // passes. At 20:00 the limit is 08:00: whoever was reminded at 07:30 is reminded again, whoever
  // was at 09:00 is not.
  const open = openCopies(call, issued).filter(({ reminded }) => reminded <= since)
  for (const copy of open) copies.change(copy.id, { reminded: call.now.toISOString() })
  notify(call, {
    to: open.map(({ personId }) => personId),
    kind: 'documents',
    event: 'docs.reminded',
    text: `${call.me.name} asks you to ${needsAck ? 'confirm that you have read' : 'read'} ${title}`,
    link: 'docs.inbox',
  })
  // May be 0, if all have read it or were reminded lately.
  return { reminded: open.length }
}

export function archiveSending(call: ChangeCall, id: string, archived: boolean) {
  const issued = call.seen(IssuedDocuments).need(id)
  const { personId, status } = issued
  // A `personId` marks a letter to one person; what went to several has none.
  if (personId) refuse('A letter can be withdrawn, not archived.')
  if (!managesSending(call, issued))
    refuse('This is for whoever sent it, an owner or a People admin to decide.', 'forbidden')
  if (status === 'withdrawn') refuse('This document has been withdrawn.', 'stale')
  // Must come before `showOrHide`, which reads the stored document again to decide whether the
  // copies are hidden.
  call.records(IssuedDocuments).change(id, { archived })
  showOrHide(call, id)
}

/** For good: it is kept for People admins, with the reason, and its number isn't used again. */
export function withdraw(call: ChangeCall, ref: string, why: string) {
  const issued = call.records(IssuedDocuments).first({ ref }) ?? refuseUnseen()
  checkIsNotOneself(call, issued.personId)
  if (issued.status === 'withdrawn') refuse('This document has been withdrawn already.', 'stale')
  takeBack(call, issued, why)
}

/** Also where nobody chose to, as what it told isn't so any more. */
export function takeBack(call: ChangeCall, issued: Rec<IssuedDocument>, why: string) {
  // Expects a document that is still issued: the check against withdrawing twice is left to the
  // callers.
  const { id, ref, personId, title, request } = issued
  const withdrawn = { by: call.me.id, at: call.now.toISOString(), why }
  call.records(IssuedDocuments).change(id, { status: 'withdrawn', withdrawn }, why)
  const references = call.records(References)
  const taken = references.first({ ref })
  // `checkPage` reads this, so the code on the paper tells from now on that the letter was
  // withdrawn. The time is the same as on the document.
  if (taken) references.change(taken.id, { withdrawnAt: withdrawn.at })
  takeBackDocument(call, paperOf(id), why, ref)
  if (request) stopSigning(call, request)
  // What went to several just leaves their lists, without a message. The rest is for a letter to
  // one person, who keeps seeing it as withdrawn.
  if (!personId) return showOrHide(call, id)
  endProbationAsBefore(call, issued)
  askNoMore(call, id)
  notify(call, {
    to: personId,
    kind: 'documents',
    event: 'docs.withdrawn',
    text: `${title} (${ref}) is withdrawn: ${why}`,
    link: 'docs.inbox',
  })
}

/** Of what was withdrawn there is nothing to read and confirm any more. */
function askNoMore(call: ChangeCall, id: string) {
  const copies = call.records(Copies)
  // Only `isDone` changes; `seen` and `acked` still tell whether it was really read and confirmed.
  for (const copy of copies.find({ document: id, isDone: false })) copies.change(copy.id, { isDone: true })
}

/** Letters that were withdrawn before this was so. */
export function askNoMoreForWithdrawn(call: ChangeCall) {
  // Can run again without harm, as `askNoMore` touches only copies that aren't done. What went to
  // several is passed over, since its copies are hidden instead.
  for (const { id, personId } of call.records(IssuedDocuments).find({ status: 'withdrawn' }))
    if (personId) askNoMore(call, id)
}
