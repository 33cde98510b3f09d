import type { DocumentSource } from '../../model/documents/document'
import type { DocumentAccess, DocumentStatus, DocumentSuggestion } from '../../model/documents/hub'
import type { ChangeCall } from '../kernel/call'
import { kind } from '../kernel/store/kind'
import { accessOf, type DocumentType } from './document-kinds'

/** A paper the company keeps, whichever module it comes from. */
export interface Document {
  title: string
  type: DocumentType
  /** empty when it belongs to the company */
  personId: string
  access: DocumentAccess
  /** the day on the paper, and the last one on which it is valid; either may be empty */
  issued: string
  expires: string
  /** the last day again, and an endless one for what never expires: lists are ordered by it */
  until: string
  /** id of the stored file; some papers have none */
  file: string
  module: DocumentSource
  /** folder of the person's record that somebody put it into; empty where it files itself */
  folder: string
  status: DocumentStatus
  at: string
  changedAt: string
  /** who added it by hand */
  by: string
  /** of a later version, the id of the first one */
  first?: string
  version?: number
  /** what was read from it */
  suggest?: DocumentSuggestion
  fields?: Record<string, string>
  summary?: string
  withdrawn?: { by: string; at: string; why: string; ref?: string }
}

const ENDLESS = '9999-12-31'

export const Documents = kind<Document>('document', {
  area: 'documents',
  personal: ['title', 'suggest', 'fields', 'summary'],
  history: true,
  columns: [
    'personId',
    'at',
    'changedAt',
    'until',
    'title',
    'status',
    'type',
    'module',
    'access',
    'by',
    'file',
    'first',
  ],
  indexes: [
    ['personId', 'at'],
    ['status', 'changedAt'],
    ['status', 'at'],
    ['status', 'until'],
    ['status', 'title'],
    ['by', 'status'],
    ['file'],
    ['first'],
  ],
  about: 'personId',
  onChange: (_before, after, now) => ({
    ...after,
    until: after.expires || ENDLESS,
    changedAt: now.toISOString(),
  }),
  upgrades: [
    (old: Document) => ({
      ...old,
      type: (old.type as string) === 'paper' ? 'other' : old.type,
      until: old.expires || ENDLESS,
      changedAt: old.withdrawn?.at ?? old.at,
      status: old.withdrawn ? 'withdrawn' : 'filed',
    }),
  ],
})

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
        withdrawn: { by: call.me.id, at, why: 'Replaced by a newer one' },
      })
    return documents.change(earlier.id, paper)
  }
  return documents.add({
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
    ...paper,
  })
}

/** Takes a paper off all lists; it is kept for People admins, with the reference that no other paper gets. */
export function takeBackDocument(call: ChangeCall, id: string, why: string, ref?: string) {
  const withdrawn = { by: call.me.id, at: call.now.toISOString(), why, ...(ref && { ref }) }
  call.records(Documents).change(id, { status: 'withdrawn', withdrawn }, why)
}
