import type { DecisionAnswers, PaperKind } from '../book'
import type { BookView } from '../book-view'
import type { DecisionQuestion, LetterCategory } from '../decision'

/** A letter or notice that the company writes again and again. */
export interface LetterSpec {
  /** issued letters are asked for by it: it never changes */
  key: string
  name: string
  desc: string
  group: LetterGroup
  kind: Extract<PaperKind, 'letter' | 'application' | 'official-notice'>
  /** for a newspaper: addressed to nobody and signed by nobody */
  notice?: true
  asks: DecisionQuestion[]
  /** escaped lines */
  to(answers: DecisionAnswers, view: BookView): string[]
  /** plain text, as are the enclosures; the body is paper text */
  subject(answers: DecisionAnswers, view: BookView): string
  body(answers: DecisionAnswers, view: BookView): string
  enclosures?(answers: DecisionAnswers, view: BookView): string[]
  /** what to ask an adviser first */
  review?: string
  /** the time that the law gives */
  clock?: string
  /** why it can't go out as it is; empty when it can */
  check?(answers: DecisionAnswers, view: BookView, today: string): string
}

/** In the order in which letters are offered. */
export const LETTER_GROUPS = {
  banking: 'Bank',
  tax: 'Tax and VAT',
  rjsc: 'RJSC',
  licences: 'Licences',
  audit: 'Accounts and audit',
  legal: 'Legal and commercial',
  notices: 'Official notices',
  other: 'Other',
} satisfies Record<LetterCategory | 'notices', string>
type LetterGroup = keyof typeof LETTER_GROUPS
