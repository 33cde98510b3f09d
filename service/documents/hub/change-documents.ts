import { addDays, shortDate } from '../../../model/dates'
import type { DocumentChanges } from '../../../model/documents/hub'
import type { ChangeCall } from '../../kernel/call'
import { dropFile } from '../../kernel/files/keep-file'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { documentKinds, isKeptForGood } from '../document-kinds'
import { type Document, Documents } from '../documents'
import { namesOn } from '../file-document'
import { documentScope, editedDocument, mayAdd, mayEdit } from '../reach'
import { withoutIdentity } from '../reading/read-document'
import { newestVersion, versionsOf } from './versions'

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
    ...(document.status === 'review' && FILED),
  })
  call.records(Documents).save({ ...document, ...changed })
}

const FILED = { status: 'filed', suggest: undefined } as const

/** Files each as it is suggested; what has left To sort since is passed over. */
export function fileAsSuggested(call: ChangeCall, ids: string[]) {
  const documents = call.records(Documents)
  const waiting = ids
    .map(id => documents.get(id))
    .filter((document): document is Rec<Document> => document?.status === 'review')
  for (const { id, title, type, suggest = {} } of waiting) {
    const {
      title: newTitle = title,
      type: newType = type,
      personId,
      issued,
      expires,
      fields,
      summary,
    } = suggest
    const read = { personId, issued, expires, fields, summary }
    const known = Object.fromEntries(Object.entries(read).filter(([, value]) => value !== undefined))
    saveDocument(call, { id, title: newTitle, type: newType, ...known })
  }
  return { filed: waiting.length }
}

export function archiveDocument(call: ChangeCall, id: string, yes: boolean) {
  const { id: newest } = newestVersion(call, editedDocument(call, id, mayEdit))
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
