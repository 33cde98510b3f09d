import { addDays, shortDate } from '../../../model/dates'
import type { DocumentChanges } from '../../../model/documents/hub'
import type { ChangeCall } from '../../kernel/call'
import { dropFile } from '../../kernel/files/keep-file'
import { refuse } from '../../kernel/refusal'
import { documentKinds, isKeptForGood } from '../document-kinds'
import { type Document, Documents } from '../documents'
import { namesOn } from '../names-on'
import { versionsOf } from '../newest-version'
import { documentScope, editedDocument, mayAdd, mayEdit } from '../reach'
import { isIdentity, readLater, withoutIdentity } from '../reading/read-document'
import { filedNow } from '../sorting/file-documents'

/** Changes what is said of a document; an upload that waits in To sort is filed by that. */
export function saveDocument(call: ChangeCall, { id, ...changes }: DocumentChanges) {
  const document = editedDocument(call, id, mayEdit)
  const { type, personId = document.personId, access } = changes
  if (type && !documentKinds(call).some(({ key }) => key === type)) refuse('There is no such type.')
  if (personId !== document.personId && personId && !mayAdd(documentScope(call, personId)))
    refuse("You can't add to this record.", 'forbidden')
  if (access === 'owners' && document.access !== 'owners' && call.me.role !== 'owner')
    refuse('Only an owner can keep a document for owners.', 'forbidden')
  const changed = withoutIdentity({
    ...document,
    ...changes,
    ...(personId !== document.personId && { names: namesOn(call, { ...document, personId }) }),
    ...(document.status === 'review' && filedNow(call, document)),
  })
  const saved = call.records(Documents).save({ ...document, ...changed })
  if (isIdentity(document) && !isIdentity(saved)) readLater(call, saved.id)
}

export function archiveDocument(call: ChangeCall, id: string, yes: boolean) {
  const { id: newest } = editedDocument(call, id, mayEdit)
  call.records(Documents).change(newest, { status: yes ? 'archived' : 'filed' })
}

/** For good, with its files. What the law wants kept is refused; uploads that nobody has filed just go. */
export function deleteDocument(call: ChangeCall, id: string, why: string) {
  const document = editedDocument(call, id, mayEdit)
  if (document.status !== 'review') {
    if (why.length < 1) refuse('Say in a few words why.')
    checkMayGo(call, document)
  }
  for (const version of versionsOf(call, document)) {
    if (version.file) dropFile(call, version.file)
    call.records(Documents).remove(version.id, why)
  }
}

function checkMayGo(call: ChangeCall, { type, issued, at }: Document) {
  if (isKeptForGood(type)) refuse('The law wants this kept for good. Archive it instead.')
  const years = documentKinds(call).find(({ key }) => key === type)?.keep ?? 0
  const until = addDays(issued || at.slice(0, 10), Math.ceil(years * 365.25))
  if (until > call.now.toISOString().slice(0, 10))
    refuse(`The law wants this kept for ${years} years, until ${shortDate(until)}. Archive it instead.`)
}
