import type { Letterhead } from '../letters/letterhead'

/** The company as a legal person: who is in it, who holds what, and everything it decided. */
export interface CompanyBook {
  /** everyone named anywhere in the book */
  people: BookPerson[]
  /** past and present */
  offices: BookOffice[]
  /** every line ever entered, in that order */
  shares: BookHolding[]
  charges: BookCharge[]
  interests: BookInterest[]
  /** share money that came in and isn't allotted yet */
  applications?: ShareApplication[]
  events: CosecEvent[]
  docs: BookPaper[]
  tasks: BookTask[]
  settings: BookSettings
  company: BookCompany
  /** the number that the next event of each kind takes */
  next: Record<NumberedKind, number>
  refExample: string
  can: { edit: boolean }
  /** whether the letterhead, the seal and the logo have come, which only editors get */
  pictures: boolean
  letterhead?: Letterhead
  /** a data URL, or empty */
  seal?: string
}

export interface BookPerson {
  id: string
  kind?: 'person' | 'company'
  /** the colleague whom this entry was made from: they sign here, all others in ink */
  personId?: string
  name: string
  relation?: '' | 'son of' | 'daughter of' | 'wife of'
  /** father's or husband's name */
  father?: string
  /** who stands for a company */
  rep?: string
  address?: string
  nationality?: string
  occupation?: string
  email?: string
  phone?: string
  otherDirs?: string
  /** as it was read: somebody may have changed it since */
  rev?: number
}

export const OFFICE_ROLE_LABELS = {
  director: 'Director',
  managing_director: 'Managing Director',
  chairman: 'Chairman',
  secretary: 'Company Secretary',
}
export type OfficeRole = keyof typeof OFFICE_ROLE_LABELS
export const OFFICE_ROLE_ORDER: OfficeRole[] = ['chairman', 'managing_director', 'director', 'secretary']

export interface BookOffice {
  id: string
  holderId: string
  role: OfficeRole
  from: string
  /** empty while it is held */
  to: string
  /** the decision that gave it: only another one ends it */
  fromEvent?: string
}

export type HoldingKind = 'opening' | 'allot' | 'transfer_in' | 'transfer_out' | 'balance'

/** One line of the register of members. */
export interface BookHolding {
  id: string
  holderId: string
  shares: number
  /** the distinctive numbers, both included */
  from: number
  to: number
  /** none on a line that only says what left */
  certNo?: number
  certStatus: 'valid' | 'cancelled'
  /** the day on which its shares moved on to other certificates */
  until?: string
  kind: HoldingKind
  date: string
  eventId?: string
  /** paid up on each share, and the value of each, in taka */
  paid: number
  nominal?: number
  /** what `paid` became later, and since when */
  paidLater?: { date: string; paid: number }[]
  counterparty?: string
  consideration?: number
  /** taken by a subscriber to the Memorandum */
  subscriber?: boolean
  money?: ShareMoney
  voided?: boolean
  voidReason?: string
}

export type ShareMoney = 'due' | 'received'

export interface BookCharge {
  id: string
  /** the lender */
  holder: string
  amount: number
  date: string
  kind: string
  property: string
  /** the day it was satisfied, or empty */
  satisfied: string
}

export interface BookInterest {
  date: string
  holderId: string
  nature: string
}

interface ShareApplication {
  id: string
  name: string
  amount: number
  receivedOn?: string
}

export interface BookSettings {
  /** in taka, as is the value of one share */
  authorised: number
  nominal: number
  /** class of shares */
  cls: string
  /** whether the Articles allow resolutions by circulation */
  circulation: '' | 'yes' | 'no' | 'unsure'
  sigQuorum: number
  /** 0 follows the rule */
  boardQuorum: number
  /** empty for the registered office */
  venue: string
  seal: boolean
  banks: BookBankAccount[]
  /** the last numbers used on paper, before the book was kept here */
  lastNo: Record<NumberedKind, number>
  auditor: { firm: string; address: string; fee: string; since: string }
}

export interface BookBankAccount {
  id: string
  bank: string
  branch: string
  type: string
  account: string
  signatories: string[]
  /** how cheques are signed */
  mode: string
  since: string
  closed: string
  /** as it was read: somebody may have changed it since */
  rev?: number
}

/** What the papers print of the company. */
export interface BookCompany {
  name: string
  legalName: string
  address: string
  reg: string
  incorporated: string
  tin: string
  bin: string
  tradeLicence: string
  tradeLicenceFrom: string
  auditor: string
  /** its banks with commas between them, the usual one first */
  bank: string
  yearEnd: string
  website: string
  taxCircle: string
  startupNo: string
  phone: string
  email: string
  /** a data URL; comes with the pictures */
  logo?: string
}

export const NUMBERED_KINDS = ['board', 'circular', 'agm', 'egm'] as const
export type NumberedKind = (typeof NUMBERED_KINDS)[number]
export type EventKind = NumberedKind | 'letter'

export type EventStatus = 'called' | 'held' | 'signed' | 'issued' | 'void' | 'undone'

/** A meeting, a resolution by circulation or a letter. */
export interface CosecEvent {
  id: string
  kind: EventKind
  no: number
  title: string
  date: string
  status: EventStatus
  data: { items: DecisionItem[]; meeting: MeetingRecord; calledOn?: string }
  voidReason?: string
  signedBy?: string
  withdrawnDocs?: number
}

export interface DecisionItem {
  /** in the catalogue */
  key: string
  title: string
  answers: DecisionAnswers
  /** the resolution, as paper text */
  wording: string
  /** absent counts as passed */
  passed?: boolean
  /** a special resolution */
  special?: boolean
  /** as the minutes number it, once they are issued: "5/03/2026" */
  no?: string
}

/** By question: a text, a list of ids of people in the book, or the lines of an allotment. */
export type DecisionAnswers = Record<string, string | string[] | AllotmentLine[] | undefined>

/** As typed. */
export interface AllotmentLine {
  holderId: string
  shares: string
  /** for each share; empty at nominal */
  price: string
}

export interface MeetingRecord {
  /** on a clock of 24 hours */
  time?: string
  end?: string
  venue?: string
  mode?: 'in person' | 'hybrid' | 'virtual'
  link?: string
  chairId?: string
  /** directors */
  present?: string[]
  leave?: string[]
  attending?: string
  shortNotice?: boolean
  /** at a general meeting; some of them by proxy */
  members?: string[]
  proxies?: string[]
  noticeDate?: string
  /** of a circular */
  returnBy?: string
  assent?: string[]
  recordNow?: boolean
  passedOn?: string
}

/** In the order in which papers are listed everywhere. */
const PAPER_KIND_ORDER = [
  'notice',
  'circular',
  'proxy',
  'consent',
  'minutes',
  'extract',
  'allotment',
  'certificate',
  'letter',
  'application',
  'official-notice',
  'register',
  'signed',
  'upload',
] as const
export type PaperKind = (typeof PAPER_KIND_ORDER)[number]

export const byPaperKind = (one: { kind: PaperKind }, other: { kind: PaperKind }) =>
  PAPER_KIND_ORDER.indexOf(one.kind) - PAPER_KIND_ORDER.indexOf(other.kind)

/** A filed paper. */
export interface BookPaper {
  id: string
  eventId: string
  kind: PaperKind
  title: string
  ref: string
  /** the year and a section: "2025/Letters/Banking" */
  folder: string
  date: string
  at: string
  by: string
  sentTo: string
  void: boolean
  /**
   * Out for signature. The request's id comes to those alone who asked or are asked, and others open the paper; `unsigned`
   * are those of the book who were asked and haven't signed, and `declined` those of them who won't.
   */
  signing?: { id?: string; status: string; left: string[]; unsigned?: string[]; declined?: string[] }
}

/** A filing that a decision asked for. */
export interface BookTask {
  id: string
  title: string
  due: string
  status: string
}

/** A certificate that a decision makes. */
export interface CertificateLine {
  /** the place of its item */
  item: number
  holderId: string
  shares: number
  certNo: number
  from: number
  to: number
  kind: 'allot' | 'transfer_in' | 'balance'
  /** paid up on each share, in taka: nothing while the money is due */
  paid: number
  /** the certificates that it replaces */
  cancels: number[]
}
