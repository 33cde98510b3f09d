/*
 * Joins the lists of templates from the neighbouring modules into one, adds the free letter at its
 * end, and finds a template by its key.
 */
import { answerText } from '../answers'
import { escapePaperLines } from '../paper-text'
import { AUTHORITY_LETTERS } from './authority-letters'
import { BANK_LETTERS } from './bank-letters'
import { COMMERCIAL_LETTERS } from './commercial-letters'
import { ADDRESS_FIELD, addressee } from './letter-phrases'
import { MEMBER_NOTICES } from './member-notices'
import type { LetterSpec } from './official-letter'
import { PUBLIC_NOTICES } from './public-notices'
import { TAX_LETTERS } from './tax-letters'

/**
 * No `check`, and neither a blank subject nor a blank text gets a placeholder: these gaps show
 * only among the missing answers.
 */
const OWN_LETTER: LetterSpec = {
  key: 'free',
  name: 'A letter of your own',
  desc: 'Any official letter on the letterhead.',
  group: 'other',
  kind: 'letter',
  asks: [
    { key: 'toName', label: 'To', kind: 'text' },
    ADDRESS_FIELD,
    { key: 'subject', label: 'Subject', kind: 'text' },
    { key: 'text', label: 'Letter', kind: 'long' },
  ],
  to: answers => addressee(answers),
  subject: answers => answerText(answers, 'subject'),
  body: answers => escapePaperLines(answerText(answers, 'text')),
}

/** All that the company writes on its letterhead, in the order in which it is offered. */
export const OFFICIAL_LETTERS: LetterSpec[] = [
  ...BANK_LETTERS,
  ...TAX_LETTERS,
  ...AUTHORITY_LETTERS,
  ...COMMERCIAL_LETTERS,
  ...PUBLIC_NOTICES,
  ...MEMBER_NOTICES,
  OWN_LETTER,
]

/**
 * Returns undefined for an unknown key, which the caller must handle. If two templates shared a
 * key, the later one could never be found.
 */
export const findLetter = (key: string) => OFFICIAL_LETTERS.find(letter => letter.key === key)
