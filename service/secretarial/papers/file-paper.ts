import { Documents, fileDocument, linkDocument, ownFile, takeBackDocument } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { openedFileData } from '../../kernel/files/file-data'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuseUnseen } from '../../kernel/refusal'
import { stopSigning } from '../../signing'
import { eventLink } from './event-link'
import { FILED_AS, Papers, type StoredPaper } from './papers'

type NewPaper = Pick<StoredPaper, 'kind' | 'title' | 'ref' | 'section' | 'date'> & {
  /** what it belongs to */
  event?: { id: string; title: string }
}

/** Into the company folder, and among all the company's documents, where owners find it too. */
export function filePaper(call: ChangeCall, { event, ...paper }: NewPaper, received: ReceivedFile) {
  const { id } = fileDocument(call, {
    ...ownFile(call, received),
    title: documentTitle(paper),
    type: FILED_AS[paper.kind],
    personId: '',
    access: 'owners',
    module: 'cosec',
    issued: paper.date,
  })
  if (event) linkDocument(call, id, eventLink(event))
  return call.records(Papers).add({
    id,
    ...paper,
    eventId: event?.id ?? '',
    sentTo: '',
    void: false,
    at: call.now.toISOString(),
    by: call.me.id,
  })
}

export const documentTitle = ({ title, ref }: Pick<StoredPaper, 'title' | 'ref'>) =>
  ref ? `${title} (${ref})` : title

/** It stays in the folder, marked, and keeps its reference. */
export function withdrawPaper(call: ChangeCall, id: string, why: string) {
  const { ref, request } = call.records(Papers).change(id, { void: true }, why)
  if (request) stopSigning(call, request)
  takeBackDocument(call, id, why, ref)
}

export function withdrawPapersOf(call: ChangeCall, event: string, why: string) {
  for (const { id, void: isVoid } of call.records(Papers).find({ eventId: event }))
    if (!isVoid) withdrawPaper(call, id, why)
}

export const paperFile = (call: ReadCall, id: string) => openedFileData(call, storedFile(call, id))

/** The id of its file; a paper that was signed here has the signed one. */
export function storedFile(call: ReadCall, id: string) {
  call.records(Papers).need(id)
  return call.records(Documents).need(id).file || refuseUnseen()
}
