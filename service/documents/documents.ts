import type { DocumentSource } from '../../model/documents/document'
import type { DocumentAccess, DocumentStatus, DocumentSuggestion } from '../../model/documents/hub'
import { kind } from '../kernel/store/kind'
import type { DocumentType } from './document-kinds'
import { withoutSealed } from './reading/without-sealed'
import { seenDocuments } from './seen-documents'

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
  /** of a letter that tells it, whatever kind it is */
  tellsPay?: boolean
  /** id of the stored file; some papers have none */
  file: string
  module: DocumentSource
  /** folder of the person's record that somebody put it into; empty where it files itself */
  folder: string
  status: DocumentStatus
  /** of one that went into the archive straight from To sort */
  neverFiled?: boolean
  at: string
  changedAt: string
  /** who added it by hand */
  by: string
  /** who waits for it, and sees it before it is filed */
  askedBy?: string
  /** of a later version, the id of the first one */
  first?: string
  version?: number
  /** what was read from it */
  suggest?: DocumentSuggestion
  fields?: Record<string, string>
  summary?: string
  /** when its words were read; nothing before that */
  readAt?: string
  /** who filed an upload; empty when it filed itself */
  filedBy?: string
  /** how it waited in To sort, for whoever takes its filing back */
  before?: Sorted
  /** the file's and the person's name, and each word of the text once */
  names?: string[]
  words?: string
  withdrawn?: { by: string; at: string; why: string; ref?: string }
}

/** What sorting decides. */
export type Sorted = Pick<Document, 'title' | 'type' | 'personId' | 'issued' | 'expires' | 'access'>

/** Sorts behind every last day. */
export const ENDLESS = '9999-12-31'

/**
 * What rights and filters ask for. It stands in the indexes, as a document is long: to look into thousands, only to find
 * that the caller doesn't see them, would take seconds.
 */
const ASKED = ['personId', 'access', 'type', 'tellsPay', 'neverFiled', 'module', 'by', 'askedBy'] as const

export const Documents = kind<Document>('document', {
  area: 'documents',
  personal: ['title', 'suggest', 'fields', 'summary', 'names', 'words', 'before'],
  history: true,
  unnoted: ['words', 'summary', 'fields', 'suggest'],
  columns: [
    'personId',
    'at',
    'changedAt',
    'until',
    'title',
    'status',
    'type',
    'tellsPay',
    'neverFiled',
    'module',
    'access',
    'by',
    'askedBy',
    'file',
    'first',
    'readAt',
  ],
  indexes: [
    ['personId', 'at'],
    ['personId', 'status'],
    ['status', 'changedAt', ...ASKED],
    ['status', 'at', ...ASKED],
    ['status', 'until', ...ASKED],
    ['status', 'title', ...ASKED],
    ['status', 'type', 'module', 'personId', 'access', 'by', 'askedBy', 'tellsPay', 'neverFiled'],
    ['by', 'status'],
    ['file'],
    ['first'],
    ['readAt'],
  ],
  seenBy: seenDocuments,
  foundBy: { texts: ['title', 'names', 'summary', 'words'] },
  about: 'personId',
  onChange: (before, after, now) => ({
    ...withoutSealed(after),
    until: after.expires || ENDLESS,
    // being read is no change: years of papers would come up as the newest
    changedAt: after.readAt === before.readAt ? now.toISOString() : before.changedAt,
  }),
  upgrades: [
    (old: Document) => ({
      ...old,
      type: (old.type as string) === 'paper' ? 'other' : old.type,
      until: old.expires || ENDLESS,
      changedAt: old.withdrawn?.at ?? old.at,
      status: old.withdrawn ? 'withdrawn' : 'filed',
    }),
    // letters with private details didn't say which
    (old: Document) =>
      old.module === 'docs' && old.personId && old.access === 'hr' ? { ...old, tellsPay: true } : old,
    // only the numbers of identity papers were left out
    withoutSealed,
  ],
})
