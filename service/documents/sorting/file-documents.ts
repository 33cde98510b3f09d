/*
 * Moves documents out of To sort and back again. Filing puts what was read from a paper in place
 * of its own values and keeps the earlier ones in `before`; taking it back writes those over the
 * document and clears them. The rights are checked on the way in, by fileAsSuggested and
 * reclaimDocument, while fileUpload checks nothing and relies on its caller.
 */
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { type Document, Documents, type Sorted } from '../documents'
import { namesOn } from '../names-on'
import { documentScope, editedDocument, isCompanysWord, managesDocuments, mayAdd, mayEdit } from '../reach'

/** Files each as it is suggested, who sees it stays; what has left To sort since is passed over. */
export function fileAsSuggested(call: ChangeCall, ids: string[], revs?: number[]) {
  const documents = call.records(Documents)
  const left = ids.filter(id => documents.get(id)?.status === 'review')
  // revs runs along ids, not along what is left. Of ids a and b with a filed already, b is
  // compared with revs[1]. One change refuses them all before anything is written.
  if (revs && left.some(id => documents.get(id)?.rev !== revs[ids.indexOf(id)]))
    refuse('Some of them changed meanwhile. Ask again to see how they would be filed now.', 'stale')
  const waiting = left
    .map(id => editedDocument(call, id, mayEdit))
    .map(document => ({ document, personId: suggestedOwner(call, document) }))
  const filed = waiting.filter(
    ({ document: { access }, personId }) => managesDocuments(call) || !isCompanysWord({ personId, access }),
  )
  // Refuses only where nothing else could be filed; otherwise these are left out and the count is
  // lower. With nothing waiting it goes on and returns 0, which acceptPlacement turns into a
  // refusal of its own.
  if (waiting.length && !filed.length) refuseCompanysWord()
  for (const { document, personId } of filed) fileUpload(call, document, personId)
  return { filed: filed.length, ids: filed.map(({ document }) => document.id) }
}

export const refuseCompanysWord = () =>
  refuse(
    'Everyone would take this for the word of the company, so an owner or an admin files it. Leave it in To sort for them, or choose who else can see it.',
    'forbidden',
  )

/** Whom an upload seems to be about, unless the caller may not add to their record. */
export function suggestedOwner(call: ReadCall, { suggest, personId }: Document) {
  const read = suggest?.personId
  // Without the right to add there, the paper keeps the owner it has.
  return read && mayAdd(documentScope(call, read)) ? read : personId
}

/**
 * An undefined personId falls back to the document's own, as when placeDocument passes on a
 * suggestion that names nobody.
 */
export function fileUpload(call: ChangeCall, document: Rec<Document>, personId = document.personId) {
  const { id, title, type, issued, expires, suggest = {} } = document
  call.records(Documents).change(id, {
    title: suggest.title ?? title,
    type: suggest.type ?? type,
    issued: suggest.issued ?? issued,
    expires: suggest.expires ?? expires,
    fields: suggest.fields,
    summary: suggest.summary,
    personId,
    names: namesOn(call, { ...document, personId }),
    ...filedNow(call, document),
  })
  call.tell('document.filed', { document: id })
}

/**
 * Needs the document as it was before the change, since `before` is copied from it. filedBy stays
 * empty where nobody acts.
 */
export const filedNow = (call: ChangeCall, document: Document) => ({
  status: 'filed' as const,
  filedBy: call.actor?.id ?? '',
  before: sortedAs(document),
})

const sortedAs = ({ title, type, personId, issued, expires, access }: Document): Sorted => ({
  title,
  type,
  personId,
  issued,
  expires,
  access,
})

/** Takes a filing back: the document waits in To sort again, exactly as it did. */
export function reclaimDocument(call: ChangeCall, id: string) {
  const document = editedDocument(call, id, mayEdit)
  const { status, before } = document
  if (status === 'review') refuse('It waits in To sort already.', 'stale')
  // Without `before` there are no values to go back to.
  if (status !== 'filed' || !before) refuse("This can't be taken back any more. Change it by hand.", 'stale')
  call.records(Documents).change(document.id, {
    ...before,
    names: namesOn(call, { ...document, ...before }),
    module: 'hub',
    status: 'review',
    filedBy: undefined,
    before: undefined,
  })
}
