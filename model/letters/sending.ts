import { isDay } from '../dates'
import type { FileData } from '../kernel/files'
import type { PageAsked } from '../page'
import type { SignStatus } from '../signing/signing'
import type { LetterTemplate } from './letter'
import type { LetterDoc } from './letter-doc'

/** What a company sends to many at once; letters go to one person each. */
export const SENT_KINDS = { policy: 'Policy', notice: 'Notice', file: 'File' }
export type SentKind = keyof typeof SENT_KINDS

export const DOC_KIND_LABELS = { ...SENT_KINDS, letter: 'Letter' }
export type DocKind = keyof typeof DOC_KIND_LABELS

export const LONGEST_SENT_TITLE = 120
export const LONGEST_SENT_NOTE = 300

export interface FileSend {
  title: string
  note: string
  kind: SentKind
  needsAck: boolean
  audience: SendAudience
  file: FileData
}

export type SendAudience = { everyone: true } | { teams: string[] } | { people: string[] }

/** Letters from one template, each with its own number. */
export interface IssuedLetter {
  kind: 'letter'
  template: string
  /** of the template as its writer saw it */
  version?: number | undefined
  /** the numbers as they were taken: a second attempt brings the same ones */
  people: { personId: string; ref: string }[]
  answers: Record<string, string>
  fills: Record<string, string>
  /** only where the template's were changed for this letter */
  body?: LetterDoc | undefined
  subject?: string | undefined
  /** a signatory, or "me" */
  signerId: string
  seal: boolean
  note: string
  needsAck: boolean
  /** tells them; else it goes into their documents quietly */
  notify: boolean
  /** asks them to sign in the app what the letter has them sign */
  toSign?: boolean | undefined
  requestId?: string | undefined
  /** the day for which all of them were due: nobody gets a second one */
  due?: string | undefined
}

/** Whether a letter says more than its template, its choices and days do. */
export const saysTypedWords = (
  { asks }: Pick<LetterTemplate, 'asks'>,
  { answers, fills }: Pick<IssuedLetter, 'answers' | 'fills'>,
) =>
  Object.values(fills).some(text => text.trim()) ||
  asks.some(({ key, type, options, def }) => {
    const answer = (answers[key] ?? '').trim()
    const isOffered = answer === def || options?.includes(answer) || (type === 'date' && isDay(answer))
    return answer && !isOffered
  })

/** As many as somebody chooses by hand. */
export const MOST_LETTERS = 25
/** Those that are due together are written one after the other, beside everything else. */
export const MOST_DUE_LETTERS = 500

export interface IssuedLetters {
  sent: number
  refs: string[]
  /** their ids in the register; none while they are still being written */
  documents: string[]
  /** none is sent yet: whoever keeps the signatures reads them first */
  isAsked?: true
}

/** Letters to many, while they are being written. */
export interface LettersInWork {
  template: string
  templateName: string
  done: number
  total: number
}

/** How far the signature is that a letter asks for; its page is for those alone who asked or are asked. */
export interface LetterSignature {
  id?: string
  status: Exclude<SignStatus, 'cancelled'>
}

/** Whom the caller may send something to. */
export interface Recipients {
  people: Recipient[]
  teams: string[]
}

interface Recipient {
  id: string
  name: string
  title: string
  /** the departments they belong to */
  teams: string[]
}

export const isAmong = (audience: SendAudience, { id, teams }: Pick<Recipient, 'id' | 'teams'>) => {
  if ('people' in audience) return audience.people.includes(id)
  return 'everyone' in audience || teams.some(team => audience.teams.includes(team))
}

/** A letter to one person, or something that went to several. */
export interface RegisterEntry {
  id: string
  ref: string
  at: string
  /** the template of a letter */
  kind: string
  kindName: string
  title: string
  by: string
  /** whoever looks sent it themselves */
  mine?: true
  needsAck: boolean
  recipients: number
  /** whom a letter is for */
  personId?: string
  person?: string
  staffId?: string
  seen?: string
  acked?: string
  verify?: string
  signedBy?: string
  signature?: LetterSignature | undefined
  answers?: Record<string, string>
}

export interface RegisterAsked extends PageAsked {
  q?: string | undefined
  show?: 'letters' | 'files' | undefined
  /** the name of one kind of letter */
  letter?: string | undefined
  from?: string | undefined
  to?: string | undefined
}

export interface RegisterCounts {
  letters: number
  /** the letters of each kind, by name */
  kinds: { name: string; count: number }[]
  files: number
}

export interface SendDetail {
  id: string
  kind: SentKind
  at: string
  sentBy: string
  needsAck: boolean
  archived: boolean
  /** those whom the caller answers for, where somebody else sent it to all; without those who left before they read it */
  recipients: number
  /** how many have read it, or confirmed that where they are asked to */
  done: number
  canArchive: boolean
  canWithdraw: boolean
}

export interface SendRecipient {
  personId: string
  name: string
  team: string
  seen: string
  acked: string
  reminded: boolean
  hasLeft: boolean
}

/** Something that was sent to a person, as their profile lists it. */
export interface PersonDocument
  extends Pick<InboxItem, 'id' | 'ref' | 'title' | 'from' | 'at' | 'seen' | 'acked' | 'signature'> {
  revoked: boolean
}

export interface InboxItem {
  id: string
  kind: DocKind
  title: string
  from: string
  at: string
  ref: string
  note: string
  needsAck: boolean
  seen: string
  acked: string
  signature?: LetterSignature | undefined
  revoked: string
  revokeReason: string
}

/** A letter that somebody will soon expect. */
export interface LetterDue {
  template: string
  templateName: string
  personId: string
  person: string
  kind: 'joining' | 'probation' | 'leaving'
  /** a first working day, the end of a probation, or a last working day */
  due: string
  /** why the reader can't issue it, or empty */
  keptBack: string
}
