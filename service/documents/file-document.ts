import type { ChangeCall } from '../kernel/call'
import { keepFile } from '../kernel/files/keep-file'
import type { ReceivedFile } from '../kernel/files/receive-file'
import { randomText } from '../kernel/ids'
import { accessOf } from './document-kinds'
import { type Document, Documents, ENDLESS } from './documents'
import { namesOn } from './names-on'
import { readLater } from './reading/read-document'

type Paper = Pick<Document, 'title' | 'type' | 'personId' | 'module'> & Partial<Document> & { id?: string }

/**
 * Files a paper, into the record of the person it is about if there is one; with the id of an earlier one, in its place.
 * What was replaced is kept for People admins, as a withdrawn paper is.
 */
export function fileDocument(call: ChangeCall, paper: Paper) {
  const documents = call.records(Documents)
  const at = call.now.toISOString()
  const earlier = paper.id && documents.get(paper.id)
  if (earlier) {
    if (earlier.file && paper.file && paper.file !== earlier.file)
      documents.add({
        ...earlier,
        id: undefined,
        status: 'withdrawn',
        changedAt: at,
        withdrawn: { by: call.actor?.id ?? '', at, why: 'Replaced by a newer one' },
      })
    if (paper.file && paper.file !== earlier.file) readLater(call, earlier.id)
    return documents.change(earlier.id, { ...paper, names: namesOn(call, { ...earlier, ...paper }) })
  }
  const filed = documents.add({
    access: accessOf(paper.type),
    issued: '',
    expires: '',
    until: paper.expires || ENDLESS,
    file: '',
    folder: '',
    status: 'filed',
    at,
    changedAt: at,
    by: '',
    names: namesOn(call, paper),
    ...paper,
  })
  if (filed.file) readLater(call, filed.id)
  return filed
}

/** Gives a paper a newer file; where it lies and what it is called by now stays. */
export function renewDocument(call: ChangeCall, id: string, file: string) {
  const { title, type, personId, module } = call.records(Documents).need(id)
  return fileDocument(call, { id, title, type, personId, module, file })
}

/** The file of a document, a new one unless told which, and that one's id: they go together, in whoever's record they lie by then. */
export function ownFile(call: ChangeCall, received: ReceivedFile, id = randomText()) {
  return { id, file: keepFile(call, received, { owner: ownerOf(id) }).id }
}

export const ownerOf = (document: string) => `${Documents.name}:${document}`

/** Takes a paper off all lists; it is kept for People admins, with the reference that no other paper gets. */
export function takeBackDocument(call: ChangeCall, id: string, why: string, ref?: string) {
  const withdrawn = { by: call.actor?.id ?? '', at: call.now.toISOString(), why, ...(ref && { ref }) }
  call.records(Documents).change(id, { status: 'withdrawn', withdrawn }, why)
}

/** As if it had never been taken back. */
export const putBackDocument = (call: ChangeCall, id: string) =>
  call.records(Documents).change(id, { status: 'filed', withdrawn: undefined })
