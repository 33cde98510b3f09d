/*
 * Holds the notices a company advertises in a newspaper, as letter specs whose bodies are paper
 * text built from the user's answers and the share register. `published` gives each body the same
 * frame: company name, the word Notice, the paragraphs, then the order line. Two specs also carry
 * a check, which returns a message when the answers don't fit and an empty string when they do.
 * `validCertificate` serves both the lost-certificate body and its check, so wording and warning
 * rest on the same share entry.
 */
import { daysBetween } from '../../dates'
import { answerNumber, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import { choice, chosen } from '../decisions/questions'
import { holder, paragraphs, phrase, shareCount, written } from '../decisions/wording'
import { escapePaper, escapePaperJoined } from '../paper-text'
import { paperHead } from '../papers/meeting'
import { COMPANIES_ACT } from '../phrases'
import { dayOf } from './letter-phrases'
import type { LetterSpec } from './official-letter'
import { NEW_OFFICE_ASKS } from './tax-letters'

/**
 * Spread into each spec of the list. `to` gives an empty list because a public notice has no
 * addressee, and `as const` keeps `group` and `kind` as literal types rather than plain strings.
 */
const PUBLISHED = { group: 'notices', kind: 'official-notice', notice: true, to: () => [] } as const
export const BY_ORDER = 'By order of the Board'
/**
 * Used twice: as the suggested answer, and in the wording when the answer comes out as zero or
 * missing.
 */
const USUAL_DAYS = 15

const CLOSURE_PURPOSES = [
  'the Annual General Meeting',
  'the Annual General Meeting and the dividend',
  'the dividend',
  'the Extraordinary General Meeting',
]

/** For a newspaper. */
export const PUBLIC_NOTICES: LetterSpec[] = [
  {
    key: 'notice-register-closure',
    name: 'Closure of the register of members',
    desc: 's.42: newspaper notice 7 days ahead; up to 30 days at a time.',
    ...PUBLISHED,
    asks: [
      { key: 'from', label: 'Closed from', kind: 'date' },
      { key: 'to', label: 'To', kind: 'date' },
      choice('purpose', 'For', CLOSURE_PURPOSES),
    ],
    subject: () => 'Notice of closure of the Register of Members',
    body: (answers, view) =>
      published(
        view,
        `Notice is hereby given under section 42 of ${COMPANIES_ACT} that the Register of Members and the Share Transfer Book of the Company will remain closed from ${dayOf(answers, 'from')} to ${dayOf(answers, 'to')} (both days inclusive) for the purpose of ${chosen(answers, 'purpose', CLOSURE_PURPOSES)}.`,
      ),
    clock: 'Advertise at least 7 days before; no more than 45 days a year and 30 days at a time (s.42).',
    check: registerClosureCheck,
  },
  {
    key: 'notice-lost-cert',
    name: 'Lost share certificate',
    desc: 'Public notice before a duplicate is issued.',
    ...PUBLISHED,
    asks: [
      { key: 'holderId', label: 'Shareholder', kind: 'member' },
      { key: 'certNo', label: 'Certificate no.', kind: 'number' },
      { key: 'days', label: 'Objections within (days)', kind: 'number', def: () => String(USUAL_DAYS) },
    ],
    subject: () => 'Notice of loss of share certificate',
    body: (answers, view) => {
      // Undefined until the number matches a valid certificate; the draft then leaves out the
      // distinctive numbers and counts 0 shares instead of failing.
      const certificate = validCertificate(view, answers)
      const numbers = certificate
        ? `, bearing distinctive numbers ${certificate.from} to ${certificate.to},`
        : ''
      // Escaped because it goes between bold marks: a star in a member's name could otherwise end
      // the bold early.
      const owner = escapePaper(view.name(holder(answers))) || '[member]'
      return published(
        view,
        `Notice is hereby given that share certificate no. ${written(answers, 'certNo', 'no.')} for ${shareCount(view, certificate?.shares ?? 0)}${numbers} registered in the name of **${owner}** has been reported lost, and that the Company intends to issue a duplicate.`,
        `Anyone who holds or claims the certificate should write to the Company at its registered office within ${answerNumber(answers, 'days') || USUAL_DAYS} days of this notice, after which the original will stand cancelled.`,
      )
    },
    review:
      'The Act has no duplicate-certificate rule: follow your Articles. Usually the holder gives an indemnity and an affidavit (Tk 300 stamp) and the board approves the duplicate.',
    check: checkCertificate,
  },
  {
    key: 'notice-office',
    name: 'Change of registered office (public notice)',
    desc: 'For a newspaper, after the move.',
    ...PUBLISHED,
    asks: [{ key: 'oldAddress', label: 'Old address', kind: 'long', optional: true }, ...NEW_OFFICE_ASKS],
    subject: () => 'Notice of change of registered office',
    body: (answers, view) => {
      const old = phrase(answers, 'oldAddress')
      return published(
        view,
        `The public is hereby informed that the registered office of the Company${old && `, formerly at ${old},`} has been shifted, with effect from ${dayOf(answers, 'from')}, to:`,
        escapePaperJoined(answerText(answers, 'newAddress')),
        'All correspondence should be sent to the new address.',
      )
    },
  },
]

/**
 * Bodies call this later, when a notice is drafted, so it can be a `const` below the list. The two
 * check functions are read while the list is being built and must stay hoisted `function`
 * declarations.
 */
const published = ({ legal }: BookView, ...words: string[]) =>
  paragraphs(paperHead(escapePaper(legal)), paperHead('Notice'), ...words, BY_ORDER)

function registerClosureCheck(answers: DecisionAnswers, _view: BookView, today: string) {
  const from = answerText(answers, 'from')
  const to = answerText(answers, 'to')
  // Both end days count: 1 to 30 June is 29 days apart but 30 days closed, which passes, while 1
  // to 31 July makes 31 and is refused. The same date twice is one day.
  const days = from && to ? daysBetween(from, to) + 1 : undefined
  if (days !== undefined && days < 1) return 'The closing date is before the opening date.'
  if (days !== undefined && days > 30)
    return `That's ${days} days. Section 42 allows at most 30 days at a time (45 in a year).`
  // Needs the first date alone. Closing exactly 7 days from today passes; 6 days from today gives
  // the warning.
  return from && daysBetween(today, from) < 7
    ? 'The notice must be advertised at least 7 days before the register closes (s.42).'
    : ''
}

function checkCertificate(answers: DecisionAnswers, view: BookView) {
  const no = answerText(answers, 'certNo')
  if (!no) return ''
  const certificate = validCertificate(view, answers)
  if (!certificate) return `Certificate no. ${no} isn't a valid certificate in the register.`
  return certificate.holderId === holder(answers)
    ? ''
    : `Certificate no. ${no} is registered to ${view.name(certificate.holderId)}.`
}

/**
 * An entry with any other status isn't found even if its number matches, so the check reports it
 * as not valid.
 */
const validCertificate = ({ b }: BookView, answers: DecisionAnswers) =>
  b.shares.find(
    ({ certNo, certStatus }) => certStatus === 'valid' && certNo === answerNumber(answers, 'certNo'),
  )
