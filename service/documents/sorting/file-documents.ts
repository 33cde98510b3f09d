import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { type Document, Documents, type Sorted } from '../documents'
import { namesOn } from '../names-on'
import { documentScope, editedDocument, mayAdd, mayEdit } from '../reach'

/** Files each as it is suggested, who sees it stays; what has left To sort since is passed over. */
export function fileAsSuggested(call: ChangeCall, ids: string[]) {
  const documents = call.records(Documents)
  const filed = ids.filter(id => {
    if (documents.get(id)?.status !== 'review') return false
    const document = editedDocument(call, id, mayEdit)
    const personId = document.suggest?.personId
    const mayBelong = !personId || mayAdd(documentScope(call, personId))
    documents.change(id, asSuggested(call, document, mayBelong ? personId : undefined))
    return true
  })
  return { filed: filed.length, ids: filed }
}

/** What filing a document makes of it. */
export function asSuggested(
  call: ChangeCall,
  document: Rec<Document>,
  personId = document.personId,
): Partial<Document> {
  const { title, type, issued, expires, suggest = {} } = document
  return {
    title: suggest.title ?? title,
    type: suggest.type ?? type,
    issued: suggest.issued ?? issued,
    expires: suggest.expires ?? expires,
    fields: suggest.fields,
    summary: suggest.summary,
    personId,
    names: namesOn(call, { ...document, personId }),
    ...filedNow(call, document),
  }
}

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
  if (document.status === 'filed' && document.before)
    call
      .records(Documents)
      .change(document.id, { ...document.before, status: 'review', filedBy: undefined, before: undefined })
}
