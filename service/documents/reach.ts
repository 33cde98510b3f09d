import { ACCESS_OF_DOCUMENTS } from '../../model/documents/hub'
import { RECORDS_MONEY } from '../../model/money/rights'
import type { Scope } from '../../model/people/profile-fields'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { actsAs, hasRight } from '../kernel/rights'
import type { Rec } from '../kernel/store/kind'
import { scopeOf } from '../people'
import { type Document, Documents } from './documents'
import { isInBooks, linksOf } from './links'
import { newestVersion } from './newest-version'
import { mayDecide } from './sorting/record-placements'

/** Those of some that the caller may see, as they are now: an earlier version is opened by itself alone. */
export const seenAmong = (call: ReadCall, ids: string[], limit?: number) =>
  call.seen(Documents).find({ id: { in: ids }, status: { not: 'older' } }, { limit })

export function seenDocument(call: ReadCall, id: string): Rec<Document> {
  const document = call.seen(Documents).need(id)
  // whoever may no longer see a document has lost its earlier versions as well
  if (document.status === 'older') seenDocument(call, newestVersion(call, document).id)
  return document
}

/** Whoever answers for the company's papers: they sort what comes in, and ask anybody for one. */
export const managesDocuments = (call: ReadCall) => actsAs(call.me, 'admin', ACCESS_OF_DOCUMENTS)

/** What everybody finds on the company's shelves is taken for its word: only those who answer for its papers put it there. */
export const isCompanysWord = ({ personId, access }: Pick<Document, 'personId' | 'access'>) =>
  !personId && access === 'everyone'

/** How far the caller answers for the papers of a person, or for the company's own. */
export function documentScope(call: ReadCall, personId: string): Scope {
  if (personId) return scopeOf(call, personId)
  return managesDocuments(call) ? 'all' : 'directory'
}

export const mayAdd = (scope: Scope) => scope === 'all' || scope === 'self'

/**
 * Those who answer for a record put every paper where it belongs, and others what they added to their own. Once somebody
 * else filed that, it stays what they saw.
 */
export const mayMove = (call: ReadCall, scope: Scope, document: Rec<Document>) =>
  document.status !== 'withdrawn' &&
  // what is said of an earlier version would be saved onto the newest one
  document.status !== 'older' &&
  (scope === 'all' ||
    (document.module === 'hub' &&
      document.by === call.me.id &&
      isStillTheirs(call, document) &&
      !isOthersProof(call, document.id) &&
      (scope === 'self' ||
        (!document.personId &&
          (document.status === 'review' || document.neverFiled || !isCompanysWord(document))))))

/** What filed itself its sender can put right for a day after they first sent it; from then on others rely on it. */
function isStillTheirs(call: ReadCall, { by, filedBy = by, first, at }: Document) {
  if (filedBy) return filedBy === by
  const sent = first ? call.records(Documents).need(first).at : at
  return call.now.getTime() - Date.parse(sent) < DAY
}

const DAY = 86_400_000

/** What proves that a duty was met is changed only by those who may put proof there. */
const isOthersProof = (call: ReadCall, id: string) =>
  linksOf(call, id).some(
    ({ kind, ref }) =>
      kind === 'comp_task' && !mayDecide(call, { target: 'compliance', record: `${kind}:${ref}` }),
  )

/** What a module filed is renamed and taken back there; a bill on which nothing rests yet also here. */
export function mayEdit(call: ReadCall, scope: Scope, document: Rec<Document>) {
  if (document.module === 'hub') return mayMove(call, scope, document)
  if (document.module !== 'accounting' || document.personId || isInBooks(call, document.id)) return false
  return mayMove(call, hasRight(call, RECORDS_MONEY) ? 'all' : scope, { ...document, module: 'hub' })
}

/** The newest version, also where an old screen names an earlier one. */
export function editedDocument(call: ReadCall, id: string, may: typeof mayEdit): Rec<Document> {
  const document = newestVersion(call, seenDocument(call, id))
  if (document.status === 'withdrawn') refuse('This document has been withdrawn.', 'stale')
  if (!may(call, documentScope(call, document.personId), document))
    refuse("You can't change this document.", 'forbidden')
  return document
}
