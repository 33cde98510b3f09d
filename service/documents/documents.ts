import type { DocumentSource } from '../../model/documents/document'
import type { Scope } from '../../model/people/profile-fields'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse, refuseUnseen } from '../kernel/refusal'
import { kind, type Rec } from '../kernel/store/kind'
import { scopeOf } from '../people'
import { DOCUMENT_KINDS, type DocumentAccess, type DocumentType } from './document-kinds'

/** A paper the company keeps, whichever module it comes from. */
export interface Document {
  title: string
  type: DocumentType
  personId: string
  access: DocumentAccess
  /** the day on the paper, and the last one on which it is valid; either may be empty */
  issued: string
  expires: string
  /** id of the stored file; some papers have none */
  file: string
  module: DocumentSource
  /** folder of the person's record that somebody put it into; empty where it files itself */
  folder: string
  at: string
  /** who added it by hand */
  by: string
  withdrawn?: { by: string; at: string; why: string }
}

/** People's pages show them, so they tell of a change in `people`. */
export const Documents = kind<Document>('document', {
  area: 'people',
  personal: ['title'],
  history: true,
  columns: ['personId', 'at', 'access'],
  indexes: [['personId', 'at']],
  about: 'personId',
  foundBy: { texts: ['title'], within: ['personId', 'access'], unless: 'withdrawn' },
})

type Paper = Pick<Document, 'title' | 'type' | 'personId' | 'module'> & Partial<Document> & { id?: string }

/**
 * Files a paper into the record of the person it is about; with the id of an earlier one, in its place. What was replaced
 * is kept for People admins, as a withdrawn paper is.
 */
export function fileDocument(call: ChangeCall, paper: Paper) {
  const documents = call.records(Documents)
  const earlier = paper.id && documents.get(paper.id)
  if (earlier) {
    if (earlier.file && paper.file && paper.file !== earlier.file) {
      const withdrawn = { by: call.me.id, at: call.now.toISOString(), why: 'Replaced by a newer one' }
      documents.add({ ...earlier, id: undefined, withdrawn })
    }
    return documents.change(earlier.id, paper)
  }
  return documents.add({
    access: DOCUMENT_KINDS[paper.type].access,
    issued: '',
    expires: '',
    file: '',
    folder: '',
    at: call.now.toISOString(),
    by: '',
    ...paper,
  })
}

/** Takes a paper out of the record; a copy is kept for People admins. */
export function takeBackDocument(call: ChangeCall, id: string, why: string) {
  const withdrawn = { by: call.me.id, at: call.now.toISOString(), why }
  call.records(Documents).change(id, { withdrawn }, why)
}

/** A withdrawn paper is kept for People admins. */
export function maySee(scope: Scope, { access, withdrawn }: Document) {
  if (scope === 'all') return true
  return !withdrawn && (scope === 'self' || (scope === 'manager' && access === 'managers'))
}

export function seenDocument(call: ReadCall, id: string) {
  const document = call.records(Documents).need(id)
  if (!maySee(scopeOf(call, document.personId), document)) refuseUnseen()
  return document
}

export const mayAdd = (scope: Scope) => scope === 'all' || scope === 'self'

/** People admins put every paper where it belongs, and others what they added to their own record. */
export const mayMove = (call: ReadCall, scope: Scope, { module, by, withdrawn }: Document) =>
  !withdrawn && (scope === 'all' || (scope === 'self' && module === 'hub' && by === call.me.id))

/** What a module filed is renamed and taken back there. */
export const mayEdit = (call: ReadCall, scope: Scope, document: Document) =>
  document.module === 'hub' && mayMove(call, scope, document)

export function editedDocument(call: ReadCall, id: string, may: typeof mayEdit): Rec<Document> {
  const document = seenDocument(call, id)
  if (document.withdrawn) refuse('This document has been withdrawn.', 'stale')
  if (!may(call, scopeOf(call, document.personId), document))
    refuse("You can't change this document.", 'forbidden')
  return document
}
