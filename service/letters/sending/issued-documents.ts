import type { DocKind } from '../../../model/letters/sending'
import { LEARNS_PAY } from '../../../model/payroll/rights'
import type { ReadCall } from '../../kernel/call'
import { actsAs, hasRight } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { reachOf } from '../../people'
import { area, isLetterAdmin } from '../rights'

/** What the company issued under a number of its own. People are named by id. */
export interface IssuedDocument {
  ref: string
  kind: DocKind
  title: string
  note: string
  at: string
  by: string
  needsAck: boolean
  /** whom a letter is for; empty for what went to several */
  personId: string
  /** what only letters have */
  letter?: {
    template: string
    name: string
    answers: Record<string, string>
    signedBy: string
    verify: string
  }
  /** shows pay or identity numbers: not for managers */
  isPrivate: boolean
  /** the first of these */
  tellsPay: boolean
  /** whom and what a letter is about, to find it by */
  words: string
  /** went to the whole company: it's no secret among those who issue documents */
  toAll: boolean
  recipients: number
  /** id of the stored file */
  file: string
  /** by which its person is asked to sign it */
  request?: string
  status: 'issued' | 'withdrawn'
  archived: boolean
  withdrawn?: { by: string; at: string; why: string }
}

/** In the register: whoever got a copy has that, and no other way to it. */
function seenIssued(call: ReadCall): Where<IssuedDocument> {
  if (isLetterAdmin(call))
    return hasRight(call, LEARNS_PAY) ? {} : { any: [{ tellsPay: false }, { by: call.me.id }] }
  if (!actsAs(call.me, 'manager', area)) return { any: [] }
  const led = reachOf(call, area)?.in.filter(id => id !== call.me.id) ?? []
  return { any: [{ by: call.me.id }, { toAll: true }, { personId: { in: led }, isPrivate: false }] }
}

export const IssuedDocuments = kind<IssuedDocument>('issued_document', {
  area: 'docs',
  seenBy: seenIssued,
  personal: ['title', 'note', 'letter', 'words'],
  history: true,
  unique: ['ref'],
  columns: [
    'kind',
    'at',
    'by',
    'personId',
    'toAll',
    'isPrivate',
    'tellsPay',
    'status',
    'letter.name',
    'request',
  ],
  indexes: [['status', 'at'], ['status', 'kind', 'letter.name'], ['personId'], ['request']],
  about: 'personId',
  foundBy: { texts: ['title', 'ref', 'words'] },
  // which private details one shows wasn't noted
  upgrades: [(old: IssuedDocument) => ({ ...old, tellsPay: old.isPrivate })],
})

/** Somebody's copy: what they have done with it. */
export interface Copy {
  document: string
  personId: string
  at: string
  needsAck: boolean
  seen: string
  acked: string
  reminded: string
  /** read, or confirmed where that is asked for */
  isDone: boolean
  /** archived or withdrawn: not among their documents any more */
  isHidden: boolean
}

export const Copies = kind<Copy>('document_copy', {
  area: 'docs',
  scoped: true,
  columns: ['document', 'personId', 'at', 'needsAck', 'isDone', 'isHidden'],
  indexes: [
    ['document', 'isDone'],
    ['personId', 'isHidden', 'at'],
  ],
  about: 'personId',
})

export const copyId = (document: string, person: string) => `${document}.${person}`
