import { outranks, type Role } from '../../model/access'
import { ACCESS_OF_DOCUMENTS, DOCUMENT_ACCESS, type DocumentAccess } from '../../model/documents/hub'
import type { Scope } from '../../model/people/profile-fields'
import type { ReadCall } from '../kernel/call'
import { refuse, refuseUnseen } from '../kernel/refusal'
import { isOpenTo, roleIn } from '../kernel/rights'
import type { Rec } from '../kernel/store/kind'
import type { Where } from '../kernel/store/where'
import { hasCompliance, isPeopleAdmin, reachOf, scopeOf } from '../people'
import { COMPANY_KINDS } from './document-kinds'
import { type Document, Documents } from './documents'
import { newestVersion } from './newest-version'

/**
 * The documents that the caller may see, as a condition for every list and every look at one. What nobody has filed yet
 * and what is withdrawn is for those who answer for all of them.
 */
export function seenDocuments(call: ReadCall): Where<Document> {
  const me = call.me.id
  if (call.me.role === 'owner') return {}
  return {
    any: [
      ...companyPapers(call),
      ...bookPapers(call),
      ...moneyPapers(call),
      ...othersPapers(call),
      // nobody is shown what the company notes about them for itself
      { ...FILED, personId: me, type: { not: COMPANY_KINDS } },
      { ...FILED, by: me, personId: { in: ['', me] } },
      { by: me, status: 'review' },
      { askedBy: me, status: 'review', access: { in: ['everyone', 'managers'] } },
    ],
  }
}

const FILED = { status: { not: ['review', 'withdrawn'] } }

function companyPapers(call: ReadCall): Where<Document>[] {
  if (!isOpenTo(call.me, ACCESS_OF_DOCUMENTS, 'read')) return []
  const role = roleIn(call.me, ACCESS_OF_DOCUMENTS)
  const access = { in: DOCUMENT_ACCESS.filter(access => outranks(role, LEAST[access])) }
  if (outranks(role, 'admin')) return [{ personId: '', access }]
  return [{ ...FILED, personId: '', access }]
}

/** Whoever keeps the company book answers for its papers here too; others may look up those that stand. */
function bookPapers(call: ReadCall): Where<Document>[] {
  const papers = { module: 'cosec', personId: '' }
  if (!isOpenTo(call.me, 'cosec', 'read')) return []
  if (hasCompliance(call, 'secretarial')) return [papers]
  return hasCompliance(call, 'records') ? [{ ...FILED, ...papers }] : []
}

/** Bills, statements and agreements are seen by whoever sees the books. */
const moneyPapers = (call: ReadCall): Where<Document>[] =>
  isOpenTo(call.me, 'accounting', 'read') ? [{ ...FILED, module: 'accounting', personId: '' }] : []

/** The role from which on papers are seen that aren't about oneself. */
export const LEAST: Record<DocumentAccess, Role> = {
  everyone: 'member',
  managers: 'manager',
  hr: 'admin',
  owners: 'owner',
}

function othersPapers(call: ReadCall): Where<Document>[] {
  const me = call.me.id
  if (isPeopleAdmin(call)) return [{ personId: { not: ['', me] }, access: { not: 'owners' } }]
  const led = reachOf(call)?.in.filter(id => id !== me) ?? []
  if (!led.length) return []
  return [{ ...FILED, personId: { in: led }, access: { in: ['everyone', 'managers'] } }]
}

/** Those of some that the caller may see, as they are now: an earlier version is opened by itself alone. */
export const seenAmong = (call: ReadCall, ids: string[], limit?: number) =>
  call
    .records(Documents)
    .find({ ...seenDocuments(call), id: { in: ids }, status: { not: 'older' } }, { limit })

export function seenDocument(call: ReadCall, id: string): Rec<Document> {
  const document = call.records(Documents).first({ ...seenDocuments(call), id }) ?? refuseUnseen()
  // whoever may no longer see a document has lost its earlier versions as well
  if (document.status === 'older') seenDocument(call, newestVersion(call, document).id)
  return document
}

/** Whoever answers for the company's papers: they sort what comes in, and ask anybody for one. */
export const managesDocuments = (call: ReadCall) => outranks(roleIn(call.me, ACCESS_OF_DOCUMENTS), 'admin')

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
export const mayMove = (call: ReadCall, scope: Scope, document: Document) =>
  document.status !== 'withdrawn' &&
  // what is said of an earlier version would be saved onto the newest one
  document.status !== 'older' &&
  (scope === 'all' ||
    (document.module === 'hub' &&
      document.by === call.me.id &&
      isStillTheirs(call, document) &&
      (scope === 'self' ||
        (!document.personId && (document.status === 'review' || !isCompanysWord(document))))))

/** What filed itself its sender can put right for a day after they first sent it; from then on others rely on it. */
function isStillTheirs(call: ReadCall, { by, filedBy = by, first, at }: Document) {
  if (filedBy) return filedBy === by
  const sent = first ? call.records(Documents).need(first).at : at
  return call.now.getTime() - Date.parse(sent) < DAY
}

const DAY = 86_400_000

/** What a module filed is renamed and taken back there. */
export const mayEdit = (call: ReadCall, scope: Scope, document: Document) =>
  document.module === 'hub' && mayMove(call, scope, document)

/** The newest version, also where an old screen names an earlier one. */
export function editedDocument(call: ReadCall, id: string, may: typeof mayEdit): Rec<Document> {
  const document = newestVersion(call, seenDocument(call, id))
  if (document.status === 'withdrawn') refuse('This document has been withdrawn.', 'stale')
  if (!may(call, documentScope(call, document.personId), document))
    refuse("You can't change this document.", 'forbidden')
  return document
}
