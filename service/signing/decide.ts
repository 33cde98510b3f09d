/*
 * Moves a request to sign from one status to the next as people answer it. A signature closes that
 * signer's own row, and the last one marks the request signed and queues the job that files it. A
 * single refusal ends the request for everybody. Declining, leaving the company and withdrawing
 * all end in endRequest, which closes the open rows and announces signing.ended.
 */
import type { SignStatus } from '../../model/signing/signing'
import type { ChangeCall } from '../kernel/call'
import { refuse, refuseUnseen } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { notify } from '../notify'
import { checkDecision } from '../people'
import { fileSigned } from './file-signed'
import { partysRequest, Signers, SignRequests, type StoredRequest, signersOf } from './sign-requests'
import { Signatures } from './signatures'

export function decideSignature(call: ChangeCall, id: string, choice: 'sign' | 'decline', reason: string) {
  const { request, mine } = partysRequest(call, id)
  if (!mine) return refuseUnseen()
  checkDecision(call, mine, { waits: mine.isOpen })
  const status = choice === 'sign' ? sign(call, id, mine.id) : decline(call, id, mine.id, reason)
  // Until this is false, listRequests leaves the paper out of what its asker sent to others.
  if (mine.isAsker) call.records(SignRequests).change(id, { waitsForAsker: false })
  if (status === 'declined')
    tellAsker(call, request, `${call.me.name} won't sign ${request.title}: ${reason}`)
  return { status }
}

const tellAsker = (call: ChangeCall, { id, by }: Rec<StoredRequest>, text: string) =>
  notify(call, { to: by, kind: 'documents', event: 'sign.answered', text, link: `sign?id=${id}` })

/** Without them a paper is never signed by all: whoever asked can ask anew. Whoever deleted their account may work on, `called` otherwise. */
export function declineForGone(call: ChangeCall, person: string, called = '') {
  for (const { id, request, name } of call.records(Signers).find({ personId: person, isOpen: true })) {
    // The reason is fixed text because decline refuses an empty one.
    decline(call, request, id, called ? 'Deleted their account' : 'No longer with the company')
    const asked = call.records(SignRequests).need(request)
    const why = called ? `${called} deleted their account` : `${name} has left the company`
    tellAsker(call, asked, `${why} before signing ${asked.title}`)
  }
}

/** The signature is copied: a later one changes nothing that was signed. */
function sign(call: ChangeCall, id: string, signer: string): SignStatus {
  const { picture } = call.records(Signatures).get(call.me.id) ?? refuse('Add your signature first.')
  const decidedAt = call.now.toISOString()
  call.records(Signers).change(signer, { status: 'signed', decidedAt, picture, isOpen: false })
  // Has to follow the change above, or the last signer would still count as waiting. With two
  // signers, the first gets 'waiting' back and the second goes on.
  if (signersOf(call, id).some(({ status }) => status !== 'signed')) return 'waiting'
  call.records(SignRequests).change(id, { status: 'signed' })
  // The request stays 'signed' until the job sets it to 'done', and in between finishRequest can
  // queue the job again.
  call.later(fileSigned, { request: id }, { key: id })
  return 'signed'
}

function decline(call: ChangeCall, id: string, signer: string, reason: string): SignStatus {
  if (!reason) refuse("Say why you won't sign it.")
  // Leaves isOpen as it is, since endRequest closes this row together with those of the others.
  call.records(Signers).change(signer, { status: 'declined', decidedAt: call.now.toISOString(), reason })
  endRequest(call, id, 'declined')
  return 'declined'
}

export function cancelRequest(call: ChangeCall, id: string) {
  const { request } = partysRequest(call, id)
  if (request.by !== call.me.id) refuse('Only who asked can withdraw this.', 'forbidden')
  // A declined request can still be withdrawn, and signing.ended then goes out again, as
  // 'cancelled'.
  if (request.status !== 'waiting' && request.status !== 'declined')
    refuse("This can't be withdrawn any more.", 'stale')
  endRequest(call, id, 'cancelled')
}

export function endRequest(call: ChangeCall, id: string, status: 'declined' | 'cancelled') {
  const { link } = call.records(SignRequests).change(id, { status, waitsForAsker: false })
  // Whoever hasn't answered keeps the status 'waiting', so isOpen alone tells whether an answer is
  // still wanted.
  for (const signer of signersOf(call, id))
    if (signer.isOpen) call.records(Signers).change(signer.id, { isOpen: false })
  call.tell('signing.ended', { request: id, link, status, document: '' })
}
