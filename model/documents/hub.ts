import type { AccessArea } from '../access'
import type { Page, PageAsked } from '../page'
import type { DocumentSource, Validity } from './document'

export const DOCUMENT_VIEWS = [
  'all',
  'review',
  'filing',
  'mine',
  'expiring',
  'starred',
  'recent',
  'archived',
  'withdrawn',
] as const
export type DocumentView = (typeof DOCUMENT_VIEWS)[number]

/** Who sees a paper; the person it is about sees it too where its kind is personal. */
export const DOCUMENT_ACCESS = ['everyone', 'managers', 'hr', 'owners'] as const
export const DOCUMENT_ACCESS_LABELS = {
  everyone: 'Everyone',
  managers: 'Managers',
  hr: 'HR and owners',
  owners: 'Owners',
}
export type DocumentAccess = (typeof DOCUMENT_ACCESS)[number]

export interface DocumentItem {
  id: string
  title: string
  type: string
  typeLabel: string
  /** both empty when it belongs to the company */
  personId: string
  personName: string
  issued: string
  expires: string
  validity?: Validity
  access: DocumentAccess
  /** 0 for good */
  keepYears: number
  module: DocumentSource
  moduleLabel: string
  links: DocumentLink[]
  status: DocumentStatus
  star: boolean
  withdrawn?: { at: string; by: string; why: string; ref: string }
  file?: { name: string; mime: string; size: number }
  at: string
  /** empty when the system added it */
  by: string
  canEdit: boolean
  canDelete: boolean
  /** what was read from an upload that waits in To sort */
  suggest?: DocumentSuggestion
}

/** `older` versions show only beside their newest one. */
export type DocumentStatus = 'review' | 'filed' | 'archived' | 'older' | 'withdrawn'

export interface DocumentDetail extends DocumentItem {
  /** the page of the very record that it came from */
  opens?: { page: string; params: Record<string, string> } | undefined
  /** those who were given it besides; the last may count others */
  sharedWith: { name: string }[]
  fields: Record<string, string>
  summary: string
  versions: { id: string; version: number; name: string; at: string; by: string }[]
  activity: { at: string; by: string; text: string }[]
}

/** Ties a document to one record of another module. */
export interface DocumentLink {
  kind: string
  ref: string
  label: string
}

export interface DocumentSuggestion {
  title?: string
  type?: string
  personId?: string
  issued?: string
  expires?: string
  /** from 0 to 1 */
  confidence?: number
  summary?: string
  /** a remark on the reading */
  note?: string
  language?: string
  by?: 'ai' | 'rules'
  fields?: Record<string, string>
}

export interface DocumentsBoot {
  counts: Record<DocumentView, number>
  me: { filing: boolean; canManage: boolean }
  shelves: DocumentShelf[]
  modules: DocumentShelf[]
  kinds: DocumentKind[]
  access: { key: DocumentAccess; label: string }[]
  people: NamedPerson[]
  askable: NamedPerson[]
  asks: DocumentRequest[]
  asked: DocumentRequest[]
  /** what this installation can't read, in a sentence; empty when it reads everything */
  unread: string
}

interface NamedPerson {
  id: string
  name: string
}

export interface DocumentShelf {
  key: string
  label: string
  count: number
}

export interface DocumentKind {
  key: string
  label: string
  shelf: string
  access: DocumentAccess
  /** its papers carry a last day */
  expires: boolean
  /** years; 0 for good */
  keep: number
  /** the person a paper belongs to also sees it */
  personal: boolean
}

/** A paper that somebody is asked for: `by_name` tells them who asked, `personName` the asker who is asked. */
export interface DocumentRequest {
  id: string
  title: string
  due: string
  note: string
  by_name?: string
  personName?: string
}

export interface DocumentFilter extends PageAsked {
  view?: DocumentView
  person?: string
  shelf?: string
  module?: string
  /** the kind, a colon and the ref */
  link?: string
  type?: string
  /** the first and last day on which it was added */
  from?: string
  to?: string
  /** days ahead, of what expires */
  within?: number
  /** leaves out of what expires whatever had before this day */
  validOn?: string
  sort?: 'updated' | 'added' | 'expiry' | 'name'
  q?: string
}

export type DocumentPage = Page<DocumentItem>

export interface DocumentUpload {
  name: string
  mime: string
  b64: string
  /** the request that it answers */
  askId?: string
  /** also when the same file is stored already */
  force?: boolean
  /** where somebody was looking when they added it */
  from?: { shelf?: string; type?: string; person?: string }
  type?: string
}

/** What is left out stays as it is; an empty `expires` clears it. */
export interface DocumentChanges {
  id: string
  title?: string
  type?: string
  personId?: string
  issued?: string
  expires?: string
  access?: DocumentAccess
  fields?: Record<string, string>
  summary?: string
}

export interface DocumentAsk {
  people: string[]
  type: string
  title: string
  note: string
  due: string
}

export const LARGEST_DOCUMENT = 15 * 1024 * 1024
/** Bytes of one ZIP, before it travels as text. */
export const LARGEST_PACK = 200 * 1024 * 1024

export const ACCESS_OF_DOCUMENTS: AccessArea = 'docs'
