/*
 * Reads and updates the caller's own copies of issued documents, and lists the same papers for
 * those who answer for a person. A copy holds what one person did with a document and the register
 * entry holds the rest; itemOf joins the two for both lists. A file is reached in one of two ways:
 * through ownCopy by the person it was sent to, or through call.seen and the register's rule.
 * markOpened and confirmRead write their times back to the caller's copy.
 */
import type { InboxItem, PersonDocument } from '../../../model/letters/sending'
import type { Page, PageAsked } from '../../../model/page'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone, scopeOf } from '../../people'
import { area } from '../rights'
import { Copies, type Copy, copyId, IssuedDocuments } from './issued-documents'
import { signatureOn } from './letter-signatures'

/** What the company sent to the caller, the newest first. */
export function inbox(call: ReadCall, asked: PageAsked): Page<InboxItem> {
  const where = { personId: call.me.id, isHidden: false }
  const { items, next } = call.records(Copies).page({ where, by: 'at', down: true, ...asked })
  return { items: items.map(copy => itemOf(call, copy)), next }
}

function itemOf(call: ReadCall, { document, seen, acked }: Rec<Copy>): InboxItem {
  const issued = call.records(IssuedDocuments).need(document)
  const { id, kind, title, by, at, ref, note, needsAck, withdrawn } = issued
  return {
    id,
    kind,
    title,
    from: everyone(call).nameOf(by),
    at,
    ref,
    note,
    needsAck,
    seen,
    acked,
    signature: signatureOn(call, issued),
    revoked: withdrawn?.at ?? '',
    revokeReason: withdrawn?.why ?? '',
  }
}

/** The same for those who answer for somebody: of letters that show pay, only what they may see. */
export function personDocuments(call: ReadCall, personId: string, asked: PageAsked): Page<PersonDocument> {
  if (scopeOf(call, personId, area) === 'directory') refuse("You can't see this.", 'forbidden')
  const { items, next } = call
    .records(Copies)
    .page({ where: { personId, isHidden: false }, by: 'at', down: true, ...asked })
  const register = call.seen(IssuedDocuments)
  // Their own copies pass without the register, whose rule leaves a manager's own letters out and
  // shows nothing to those who neither manage nor administer. The filter runs after paging, so a
  // page can hold fewer items than asked for while next still leads on.
  const isSeen = ({ document }: Copy) => personId === call.me.id || Boolean(register.get(document))
  return {
    items: items.filter(isSeen).map(copy => {
      const { id, ref, title, from, at, seen, acked, signature, revoked } = itemOf(call, copy)
      return { id, ref, title, from, at, seen, acked, signature, revoked: Boolean(revoked) }
    }),
    next,
  }
}

/** The file that somebody may open: their own copy, or what they may see in the register. */
export function openedFile(call: ReadCall, document: string, person: string) {
  if (ownCopy(call, document) && (!person || person === call.me.id))
    return call.records(IssuedDocuments).need(document).file
  const { id, file } = call.seen(IssuedDocuments).need(document)
  // Reads the copy directly and not through ownCopy, so a hidden copy still counts here.
  if (person && !call.records(Copies).get(copyId(id, person))) refuseUnseen()
  return file
}

/** Only whoever it was sent to opens it for the first time, and not while somebody looks after it for the company. */
export function markOpened(call: ChangeCall, document: string, person: string) {
  const copy = ownCopy(call, document)
  if (!copy || copy.seen || (person && person !== call.me.id)) return
  const seen = call.now.toISOString()
  // With nothing to confirm, opening finishes the copy; with needsAck it stays unfinished until
  // confirmRead.
  call.records(Copies).change(copy.id, { seen, isDone: copy.isDone || !copy.needsAck })
}

export function confirmRead(call: ChangeCall, document: string) {
  const copy = ownCopy(call, document) ?? refuseUnseen()
  if (!copy.needsAck) refuse("This document doesn't ask to be confirmed.")
  // markOpened leaves isDone false while needsAck is set, so a copy that is done without acked
  // wasn't finished by its reader.
  if (copy.isDone && !copy.acked) refuse('This document has been withdrawn.', 'stale')
  const acked = copy.acked || call.now.toISOString()
  // A repeated confirmation writes nothing and answers with the first time. Confirming an unopened
  // copy gives seen the same time as acked.
  if (!copy.acked) call.records(Copies).change(copy.id, { acked, seen: copy.seen || acked, isDone: true })
  return { acked }
}

function ownCopy(call: ReadCall, document: string) {
  const copy = call.records(Copies).get(copyId(document, call.me.id))
  return copy?.isHidden ? undefined : copy
}
