/*
 * Builds the function that turns a stored document into the item lists show. What is the same for
 * all documents, such as kinds, names, today, stars and the caller's rights, is fetched once by
 * the outer function; the inner one then runs per document and looks up its file, links and
 * whether the caller may edit it. Callers with many documents should therefore make the function
 * once and reuse it.
 */
import { bdMoment, todayBd } from '../../../model/dates'
import { validityOf } from '../../../model/documents/document'
import type { DocumentItem, DocumentLink } from '../../../model/documents/hub'
import type { ReadCall } from '../../kernel/call'
import { Files } from '../../kernel/files/stored-file'
import { isOpenTo } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { documentKinds } from '../document-kinds'
import type { Document } from '../documents'
import { isOfBooks, linksOf } from '../links'
import { documentScope, managesDocuments, mayEdit } from '../reach'
import { suggestedOwner } from '../sorting/file-documents'
import { sourceLabel } from '../source-label'
import { starsOf } from './stars'

/** A document as lists show it, for whoever calls. */
export function documentItems(call: ReadCall) {
  const kinds = new Map(documentKinds(call).map(kind => [kind.key, kind]))
  const { nameOf } = everyone(call)
  const today = todayBd(call.now)
  const stars = starsOf(call)
  // a paper that everybody reads may prove what only some know
  const seesBooks = isOpenTo(call.me, 'accounting', 'read')
  const sortsAll = managesDocuments(call)
  // Links into the books depend on the right to read accounting alone, even for those who manage
  // documents. Another link is shown to managers, to whoever sees the record it points to, and to
  // everybody if no module has registered a record for its kind.
  const isTold = (link: DocumentLink) => {
    if (isOfBooks(link)) return seesBooks
    const proven = call.modules.proven.get(link.kind)
    return sortsAll || !proven || Boolean(call.seen(proven).get(link.ref))
  }
  return (document: Rec<Document>): DocumentItem => {
    const { id, title, type, personId, access, issued, expires, module, status, withdrawn } = document
    // Not every document has a file. When none is found the item has no file field at all, rather
    // than an empty one.
    const file = call.records(Files).get(document.file)
    // One answer serves both canEdit and canDelete. It says nothing about papers that must be
    // kept: deleteDocument checks that itself and may still refuse.
    const canEdit = mayEdit(call, documentScope(call, personId), document)
    return {
      id,
      title,
      type,
      typeLabel: kinds.get(type)?.label ?? '',
      personId,
      personName: nameOf(personId),
      issued,
      expires,
      validity: validityOf(expires, today),
      access,
      keepYears: kinds.get(type)?.keep ?? 0,
      module,
      moduleLabel: sourceLabel(module),
      links: linksOf(call, id).filter(isTold),
      status,
      star: stars.has(id),
      ...(withdrawn && {
        withdrawn: {
          at: bdMoment(new Date(withdrawn.at)),
          by: nameOf(withdrawn.by),
          why: withdrawn.why,
          ref: withdrawn.ref ?? '',
        },
      }),
      ...(file && { file: { name: file.name, mime: file.mime, size: file.size } }),
      at: bdMoment(new Date(document.at)),
      by: nameOf(document.by),
      canEdit,
      canDelete: canEdit,
      ...(status === 'review' && {
        suggest: { ...document.suggest, personId: suggestedOwner(call, document) },
      }),
    }
  }
}
