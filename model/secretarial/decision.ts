import type { BookPerson, CertificateLine, DecisionAnswers, DecisionItem, NumberedKind } from './book'
import type { BookView } from './book-view'
import type { RjscFiling } from './filings'

/** What the company can decide here: what is asked, and what the papers then say. */
export interface DecisionSpec {
  /** recorded items keep it: it never changes */
  key: string
  name: string
  desc: string
  /** who decides: the directors or the members */
  body: 'board' | 'general'
  group: DecisionGroup
  /** a bank or an authority asks for a certified copy */
  extract?: true
  /** can't pass by circulation */
  meetingOnly?: true | ((answers: DecisionAnswers, view: BookView) => boolean)
  /** `ask`: ordinary or special, as the person chooses */
  special?: true | 'ask'
  asks: DecisionQuestion[]
  /** plain texts; all others are paper text, with what comes from people escaped */
  title(answers: DecisionAnswers, view: BookView): string
  /** the background, for the agenda or the explanatory statement; `context` tells the item's own date */
  note(answers: DecisionAnswers, view: BookView, context: ItemContext): string
  /** the sentence that opens the item in the minutes */
  minute(answers: DecisionAnswers, view: BookView, context: ItemContext): string
  /** the resolution */
  wording(answers: DecisionAnswers, view: BookView, context: ItemContext): string
  /** its line in the notice of a general meeting */
  agenda?(answers: DecisionAnswers, view: BookView, context: ItemContext): string
  /** letters that follow once it has passed */
  follow?(answers: DecisionAnswers, view: BookView, context: ItemContext): FollowUpPaper[]
  /** what issuing changes in the book, a sentence each */
  effects?(answers: DecisionAnswers, view: BookView): string[]
  filings?(answers: DecisionAnswers): RjscFiling[]
  /** what it still lacks, as one question or instruction */
  missing?(answers: DecisionAnswers, view: BookView, context: ItemContext): string
  /** advice; never blocks */
  warn?(answers: DecisionAnswers, view: BookView): string
}

/** In the picker's order. */
export const DECISION_GROUPS = {
  bank: 'Bank and money',
  people: 'Directors and officers',
  shares: 'Shares',
  company: 'The company',
  accounts: 'Accounts and audit',
  other: 'Other',
}
export type DecisionGroup = keyof typeof DECISION_GROUPS

export interface ItemContext {
  kind: NumberedKind
  /** of the decision */
  date: string
  /** of the meeting or circulation */
  no: number
  /** planned for this item */
  certs: CertificateLine[]
  /** what the same meeting decides before it: a director may leave once another has come */
  before?: Pick<DecisionItem, 'key' | 'answers' | 'passed'>[]
}

export interface DecisionQuestion {
  key: string
  label: string
  kind: QuestionKind
  options?: readonly string[]
  def?(view: BookView, context: ItemContext): string | string[] | undefined
  optional?: true
  show?(answers: DecisionAnswers): boolean
  hint?: string
  placeholder?: string
}

type QuestionKind =
  | 'text'
  | 'long'
  | 'select'
  | 'date'
  | 'money'
  | 'number'
  | 'person'
  | 'people'
  | 'director'
  | 'directors'
  | 'member'
  | 'bank'
  | 'charge'
  | 'lines'

export interface FollowUpPaper {
  /** within the item */
  key: string
  kind: 'letter' | 'allotment'
  category: LetterCategory | ''
  title: string
  letter: {
    to: string[]
    subject: string
    body: string
    /** empty for the book's usual signer; `appointee:` and an id for who signs in their own name */
    signerId: BookPerson['id']
    enclosures: string[]
  }
}

/** Where letters are filed. */
export const LETTER_SECTIONS = {
  banking: 'Banking',
  tax: 'Tax and VAT',
  rjsc: 'RJSC',
  legal: 'Legal',
  audit: 'Accounts and audit',
  licences: 'Licences',
  other: 'Other',
}
export type LetterCategory = keyof typeof LETTER_SECTIONS
