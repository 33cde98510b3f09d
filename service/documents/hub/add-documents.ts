/*
 * Turns a received file into a document that waits with status 'review', or answers with the one
 * that already holds the same content. The request and the duplicate are looked up first; only
 * then does firstGuess propose a title, type and person, which go on to fileDocument. An upload
 * that answers a request takes its type, title and person from there instead, and the request is
 * answered last, as that needs the new document's id.
 */
import type { DocumentSuggestion, DocumentUpload } from '../../../model/documents/hub'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { Files } from '../../kernel/files/stored-file'
import { refuse } from '../../kernel/refusal'
import { accessOf, documentKinds, typeFromName } from '../document-kinds'
import { Documents } from '../documents'
import { fileDocument, ownFile } from '../file-document'
import { documentScope, mayAdd } from '../reach'
import { CERTAIN } from '../reading/read-document'
import { answerRequest, openRequest } from './requests'

/** What comes in waits in To sort until somebody has looked at it. */
export function addDocument(call: ChangeCall, upload: DocumentUpload, received: ReceivedFile) {
  const request = upload.askId ? openRequest(call, upload.askId) : undefined
  // With force the search for the same content is skipped. Otherwise a match ends the call here,
  // before the file is kept or a document added.
  const same = upload.force ? undefined : sameDocument(call, received)
  if (same) return { duplicate: { id: same.id, title: same.title } }

  const suggest = firstGuess(call, upload, received.name)
  if (request) {
    const { type, title } = request
    Object.assign(suggest, { type, title, personId: call.me.id, confidence: CERTAIN })
  }
  const { type = 'other', personId = '' } = suggest
  // ownFile brings a fresh id along with the file. fileDocument finds no document under it, so it
  // adds one instead of replacing, and the 'review' given here wins over its default 'filed'.
  const { id } = fileDocument(call, {
    title: suggest.title ?? received.name,
    type,
    personId,
    // nobody has said yet what it is
    access: suggest.confidence ? accessOf(type) : 'hr',
    module: 'hub',
    status: 'review',
    suggest,
    ...ownFile(call, received),
    by: call.me.id,
    ...(request && { askedBy: request.by }),
  })
  if (request) answerRequest(call, request, id)
  return { id }
}

/** What is known before anybody has read it: where it was dropped, and its name. */
function firstGuess(
  call: ReadCall,
  { from = {}, type: chosen = from.type }: DocumentUpload,
  name: string,
): DocumentSuggestion {
  const kinds = documentKinds(call)
  if (chosen && !kinds.some(({ key }) => key === chosen)) refuse('There is no such type.')
  const { type, sure } = typeFromName(name)
  // Without a chosen type, one read from the name must belong to the shelf the file was dropped
  // on. If it doesn't, the guess is 'other' with confidence 0, which makes addDocument set the
  // access to 'hr'.
  const fits = !from.shelf || kinds.some(({ key, shelf }) => key === type && shelf === from.shelf)
  const personId = from.person && mayAdd(documentScope(call, from.person)) ? from.person : ''
  return {
    title: name.replace(/\.\w{2,5}$/, '').replaceAll(/[_\s]+/g, ' '),
    type: chosen ?? (fits ? type : 'other'),
    confidence: chosen ? CERTAIN : fits && sure ? 0.7 : 0,
    ...(personId && { personId }),
    by: 'rules',
  }
}

/** One that the caller may see: the title of another would tell them of it. */
function sameDocument(call: ReadCall, { sha256 }: ReceivedFile) {
  // More than one stored file can have this hash, so documents are searched by all their ids.
  const same = call.records(Files).find({ sha256 })
  return call.seen(Documents).first({
    file: { in: same.map(({ id }) => id) },
    status: { not: ['withdrawn', 'older'] },
  })
}
