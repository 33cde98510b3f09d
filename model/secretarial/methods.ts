import type { FileData } from '../kernel/files'
import type { Letterhead } from '../letters/letterhead'
import type { RichDoc } from '../rich/rich-doc'
import type { Traits } from '../traits'
import type {
  BookOffice,
  BookPaper,
  BookPerson,
  BookSettings,
  CertificateLine,
  CompanyBook,
  DecisionAnswers,
  DecisionItem,
  MeetingRecord,
  NumberedKind,
  ShareMoney,
} from './book'
import type { IssueStage } from './event-paper'

export interface SecretarialMethods {
  'cosec.boot'(): CompanyBook
  'cosec.pictures'(): BookPictures
  'cosec.directory'(): DirectoryEntry[]

  /** only what changes; the bank accounts are always the whole list */
  'cosec.settings.save'(change: Partial<BookSettings>): void
  /** without an id, a new one */
  'cosec.person.save'(person: Omit<BookPerson, 'id'> & { id?: string }): BookPerson
  'cosec.person.remove'(id: string): void
  'cosec.setup.office'(office: Pick<BookOffice, 'holderId' | 'role' | 'from'>): void
  'cosec.setup.officeRemove'(id: string): void
  'cosec.setup.holding'(holding: OpeningHolding): void
  'cosec.setup.holdingRemove'(id: string): void
  'cosec.allotment.void'(holding: string, reason: string): void

  /** numbers, writes, signs and files the papers, and does to the book what was decided */
  'cosec.issue'(request: IssueRequest): IssueResult
  'cosec.letter.issue'(request: LetterRequest): IssueResult
  /** files the scan of minutes that were signed in ink */
  'cosec.sign'(event: string, scan: FileData): void
  'cosec.void'(event: string, reason: string): void

  'cosec.file'(paper: string): FileData
  /** answers whom it went to, in words */
  'cosec.send'(paper: string, to: { name: string; email: string }[], message: string): { sent: string }
  'cosec.upload'(section: string, file: FileData, title: string, date: string): void
  'cosec.doc.update'(paper: string, change: { title: string; section: string; date: string }): void
  'cosec.doc.withdraw'(paper: string, reason: string): void
  /** a register as it stands today, as a PDF */
  'cosec.register.print'(register: string): FileData
  /** files it */
  'cosec.register.save'(register: string): { ref: string }
}

export const secretarialTraits = {
  'cosec.issue': 'change',
  'cosec.letter.issue': 'change',
  'cosec.file': 'read apart',
  'cosec.register.print': 'read apart',
} as const satisfies Traits<SecretarialMethods>

export interface BookPictures {
  letterhead: Letterhead
  /** data URLs, or empty */
  seal: string
  logo: string
}

/** A colleague who may join the book. */
export interface DirectoryEntry {
  id: string
  name: string
  email: string
  title: string
  /** once they are in it */
  bookId: string
}

export interface OpeningHolding {
  holderId: string
  shares: number
  on: string
  /** the next free numbers, unless given */
  certNo?: number | undefined
  from?: number | undefined
  subscriber: boolean
  money: ShareMoney
}

/** How the pages of what is issued look, and whether others are asked to sign them here. */
export interface IssueLook {
  seal: boolean
  /** false for plain pages; a letterhead of its own for a design that wasn't saved */
  letterhead: boolean | Pick<Letterhead, 'use' | 'design'>
  asks: boolean
}

export interface IssueRequest extends IssueLook {
  stage: IssueStage
  /** an event that was called or undone */
  eventId?: string | undefined
  kind: NumberedKind
  /** the number, and the certificates, that the person saw: others may have come first */
  no: number
  certs: CertificateLine[]
  date: string
  meeting: MeetingRecord
  items: (DecisionItem & { uid: string })[]
  /** the papers of the pack, with the wording of those that were changed by hand */
  papers: { key: string; body?: RichDoc | undefined }[]
}

export type LetterRequest = IssueLook & {
  /** the wording, where it was changed by hand */
  body?: RichDoc | undefined
} & WantedLetter

/** An official letter, or a certified copy of a decision. */
export type WantedLetter = OfficialLetter | { copyOf: { event: string; item: number } }

export interface OfficialLetter {
  template: string
  answers: DecisionAnswers
  signerId: string
  /** where they differ from the letter's own */
  to?: string | undefined
  subject?: string | undefined
  enclosures?: string[] | undefined
  otherEnclosures?: string | undefined
}

export interface IssueResult {
  eventId: string
  no: number
  filings: { t: string; due: string }[]
  docs: IssuedPaper[]
  /** how many papers went out for signature */
  asked: number
  /** the chair signed the minutes with it */
  signed: boolean
}

export interface IssuedPaper extends Pick<BookPaper, 'id' | 'title' | 'kind' | 'folder'> {
  key: string
  /** others are asked to sign it here */
  isOut: boolean
}
