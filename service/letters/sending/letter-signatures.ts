/*
 * Keeps a letter's register entry, its filed document and its reader's copy in step with a signing
 * request. Asking stores the request's id on the issued document, and the handler for
 * 'signing.ended' finds the letter again by that id. A finished signature puts the signed file
 * into the entry; a cancelled request, or an unsigned one whose person has left, queues a job that
 * renders the paper again and clears the id.
 */
import type { Events } from '../../../model/events'
import type { LetterSignature } from '../../../model/letters/sending'
import type { Paper } from '../../../model/papers/paper'
import { Documents, ownerOf, renewDocument } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keepFile } from '../../kernel/files/keep-file'
import { receiveFile } from '../../kernel/files/receive-file'
import { nameOfPdf } from '../../kernel/files/stored-file'
import { job } from '../../kernel/job'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { People } from '../../people'
import { createSignRequest, signedPaper, signingState } from '../../signing'
import { area } from '../rights'
import { Copies, copyId, type IssuedDocument, IssuedDocuments } from './issued-documents'
import { paperOf } from './send-file'

/** Asks whom a letter is for to sign it; the signed copy takes its place. */
export function askForSignature(
  call: ChangeCall,
  id: string,
  { paper, isOneOfMany }: { paper: Paper; isOneOfMany: boolean },
) {
  const { personId, title, ref } = call.records(IssuedDocuments).need(id)
  const { type, module, title: filedAs, issued } = call.records(Documents).need(paperOf(id))
  // The filing names the document that the letter already has, and hearOfSignature reads the
  // signed file from that same record.
  const request = createSignRequest(call, {
    paper,
    signers: [personId],
    title,
    ref,
    filing: { id: paperOf(id), type, personId, module, title: filedAs, issued },
    ...(isOneOfMany && { isOneOfMany }),
    askedAs: { role: 'manager', area },
  })
  call.records(IssuedDocuments).change(id, { request })
}

/** The signed copy is what the letter's register entry and its person's copy open from now on. */
export function hearOfSignature(call: ChangeCall, { request, status }: Events['signing.ended']) {
  const issued = call.records(IssuedDocuments).first({ request })
  if (!issued) return
  const { id, personId } = issued
  // who left declined nothing
  const isOver = status === 'cancelled' || call.records(People).need(personId).status === 'Left'
  // A finished signature counts even if its person has left since, and a letter that no longer
  // stands as issued isn't written again.
  if (isOver && status !== 'done' && issued.status === 'issued')
    call.later(signInInk, { letter: id, request }, { key: id })
  // The request stays on the entry here, so signatureOn goes on telling that the letter was
  // signed.
  if (status === 'done')
    call.records(IssuedDocuments).change(id, { file: call.records(Documents).need(paperOf(id)).file })
  else if (isOver) return
  // whoever answered has read it, though on the page to sign
  const copy = call.records(Copies).need(copyId(id, personId))
  // An earlier time of reading is kept; the time of this call fills in where there is none.
  call.records(Copies).change(copy.id, { seen: copy.seen || call.now.toISOString(), isDone: true })
}

/** Writes a letter anew with room to sign in ink, as nobody is asked any more. */
export const signInInk = job('docs.ink', {
  // Rendering is awaited, so it happens here; run is synchronous and finds the file in
  // call.prepared.
  async prepare(call, { letter, request }: { letter: string; request: string }) {
    const name = nameOfPdf(call, call.records(IssuedDocuments).need(letter).file)
    return receiveFile(call, await paperPdf(signedPaper(call, request), name, call.now))
  },
  run(call, { letter }) {
    // The letter may have been withdrawn while the job waited. Nothing is kept or changed then.
    if (call.records(IssuedDocuments).need(letter).status === 'withdrawn') return
    const paper = paperOf(letter)
    const { id: file } = keepFile(call, call.prepared, { owner: ownerOf(paper) })
    renewDocument(call, paper, file)
    // Without the request, signatureOn tells of no signature, and a late event for the old id
    // finds no letter here.
    call.records(IssuedDocuments).change(letter, { file, request: undefined })
  },
})

export function signatureOn(
  call: ReadCall,
  { request }: Pick<IssuedDocument, 'request'>,
): LetterSignature | undefined {
  if (!request) return undefined
  const { id, status } = signingState(call, request)
  // A cancelled request counts as none, also before the ink job has cleared its id.
  return status === 'cancelled' ? undefined : { ...(id && { id }), status }
}
