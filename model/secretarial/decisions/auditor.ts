/*
 * Two ways to an auditor: the board appoints the first one or fills a casual vacancy, and the
 * general meeting appoints one and fixes the fee. Both share the questions for firm, address and
 * fee, the helpers that phrase them, and the line about what is recorded. In the board's case, the
 * date against the month after incorporation sets the default position and decides whether a first
 * appointment is accepted. In the members' case, comparing the firm with the current auditor
 * decides how the minutes introduce it.
 */
import { answerNumber, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import { auditorFee, currentAuditor, firstAuditorWindow, sameAuditor } from '../company-facts'
import type { DecisionQuestion, DecisionSpec } from '../decision'
import { escapedLines, escapePaper } from '../paper-text'
import { auditorName, COMPANIES_ACT, formatTk, RESOLVED } from '../phrases'
import { chosen } from './questions'
import { paragraphs, theBoard, written } from './wording'

const FIRST = 'the first auditor of the Company'
const CASUAL_VACANCY = 'auditor to fill a casual vacancy'
/**
 * isFirst tests for FIRST alone, so anything else is worded as a casual vacancy. A third position
 * would need its own branch in the note, minutes, resolution and letter.
 */
const POSITIONS = [FIRST, CASUAL_VACANCY] as const

const FIRM: DecisionQuestion = { key: 'firm', label: 'Firm', kind: 'text', def: currentAuditor }
const ADDRESS: DecisionQuestion = {
  key: 'address',
  label: "Firm's address",
  kind: 'long',
  optional: true,
  def: ({ s }) => s.auditor.address,
}
/**
 * Has no default here, so the board starts with an empty fee. electAuditor adds auditorFee as the
 * default when it spreads this question.
 */
const FEE: DecisionQuestion = { key: 'fee', label: 'Fee (Tk, before VAT)', kind: 'money', optional: true }

export const appointAuditor: DecisionSpec = {
  key: 'auditor-appoint',
  name: 'Appoint the auditor',
  desc: 'The first auditor (within a month of incorporation) or a casual vacancy.',
  body: 'board',
  group: 'accounts',
  meetingOnly: true,
  asks: [
    {
      key: 'why',
      label: 'Appointed as',
      kind: 'select',
      options: POSITIONS,
      // Taken from the item's own date and not from today, so a decision dated within the first
      // month proposes the first auditor even if it is written up later.
      def: (view, { date }) => (firstAuditorWindow(view, date) ? FIRST : CASUAL_VACANCY),
      hint: 'After an auditor resigned, only a general meeting appoints the next one (s.210(7)).',
    },
    { ...FIRM, placeholder: 'ABC & Co., Chartered Accountants' },
    ADDRESS,
    FEE,
  ],
  title: answers => `Appointment of ${answerText(answers, 'firm') || 'the auditor'} as auditor`,
  note: answers =>
    isFirst(answers)
      ? `The Board is asked to appoint the first auditor of the Company, ${firm(answers)}. ${WITHIN_A_MONTH}`
      : `The Board is asked to fill the casual vacancy in the office of auditor by appointing ${firm(answers)}.`,
  minute: answers =>
    isFirst(answers)
      ? `The Board considered the appointment of the first auditor of the Company, ${firm(answers)}. ${WITHIN_A_MONTH}`
      : `The Chairman informed the Board of the casual vacancy in the office of auditor, and proposed to fill it with ${firm(answers)}.`,
  // The section number changes with the position: 210(6) for the first auditor, 210(7) for a
  // vacancy. An empty address drops out together with its comma.
  wording: answers => {
    const address = written(answers, 'address')
    const position = isFirst(answers)
      ? 'the first auditor of the Company under section 210(6)'
      : 'auditor of the Company to fill the casual vacancy under section 210(7)'
    return `${RESOLVED} ${firm(answers)}${address && `, ${address}`}, having given written consent, be and is hereby appointed as ${position} of ${COMPANIES_ACT}, to hold office until the conclusion of the ${nextMeeting(answers)}${atFee(answers)}.`
  },
  // The letter repeats the term and the fee through the same helpers as the resolution, so the two
  // can't differ. The address is optional and adds its lines only when given.
  follow: (answers, _view, context) => [
    {
      key: 'auditor-letter',
      kind: 'letter',
      category: 'audit',
      title: `Letter of appointment: ${answerText(answers, 'firm') || 'auditor'}`,
      letter: {
        to: ['The Partner', firm(answers), ...escapedLines(answerText(answers, 'address'))],
        subject: 'Appointment as auditor',
        body: paragraphs(
          `${theBoard(context)} appointed you as ${isFirst(answers) ? 'the first auditor' : 'auditor, to fill a casual vacancy,'} of the Company under section 210 of ${COMPANIES_ACT}, until the conclusion of the ${nextMeeting(answers)}${atFee(answers)}.`,
          'Kindly confirm your acceptance and send us your engagement letter.',
        ),
        signerId: '',
        enclosures: ['Certified copy of the Board resolution'],
      },
    },
  ],
  effects: recorded,
  filings: () => ['aud'],
  // The firm is asked for first. The date is checked for a first auditor alone: a casual vacancy
  // has no such window, so that choice passes at any date.
  missing: (answers, view, { date }) => {
    if (!answerText(answers, 'firm')) return 'Which firm?'
    return isFirst(answers) && !firstAuditorWindow(view, date)
      ? 'The board appoints the first auditor only in the month after incorporation (s.210(6)). After that the AGM appoints the auditor; the board fills only a casual vacancy.'
      : ''
  },
}

/**
 * Defined below its use, which works because the note and the minute read it when they are called,
 * after the module has loaded.
 */
const WITHIN_A_MONTH = `Section 210(6) of ${COMPANIES_ACT} asks for the first auditor within one month of incorporation.`

const isFirst = (answers: DecisionAnswers) => chosen(answers, 'why', POSITIONS) === FIRST

/**
 * The first auditor serves until the first AGM, one who fills a vacancy until the next.
 */
const nextMeeting = (answers: DecisionAnswers) =>
  `${isFirst(answers) ? 'first' : 'next'} Annual General Meeting`

/** "ABC & Co., Chartered Accountants" */
const firm = (answers: DecisionAnswers) => auditorName(written(answers, 'firm')) || '[firm]'

/**
 * The fee is optional: none, or zero, gives an empty text and the sentence closes without it. A
 * fee of 50,000 adds the clause, comma included.
 */
function atFee(answers: DecisionAnswers) {
  const fee = answerNumber(answers, 'fee')
  return fee ? `, at a fee of ${formatTk(fee)} plus VAT` : ''
}

/**
 * A function declaration because both specs name it directly as `effects`, and appointAuditor
 * above does so while the module loads, before a const down here would have a value.
 */
function recorded(answers: DecisionAnswers) {
  return [`Records ${answerText(answers, 'firm') || 'the firm'} as the company's auditor.`]
}

export const electAuditor: DecisionSpec = {
  key: 'gm-auditor',
  name: 'Appoint the auditor and fix the fee',
  desc: 'Until the next AGM (s.210).',
  body: 'general',
  group: 'accounts',
  asks: [FIRM, ADDRESS, { ...FEE, def: auditorFee }],
  agenda: () =>
    "To appoint the auditor of the Company until the conclusion of the next Annual General Meeting and to fix the auditor's remuneration.",
  title: answers =>
    `Appointment of ${auditorName(answerText(answers, 'firm')) || 'the auditor'} as auditor and fixing of the fee`,
  note: answers => `The members are asked to fix the fee of the auditor and to appoint ${firm(answers)}.`,
  // A firm that is the current auditor is presented as retiring and offering itself again; any
  // other is presented as taking the retiring auditor's place.
  minute: (answers, view) =>
    sameAuditor(view, answers)
      ? `The meeting was informed that the retiring auditor, ${firm(answers)}, being eligible, had offered itself for re-appointment.`
      : `The meeting considered the appointment of ${firm(answers)}${inPlaceOf(view)}.`,
  // The term starts when this meeting ends and not on its date, so the retiring auditor stays in
  // office through the meeting.
  wording: answers =>
    `${RESOLVED} ${firm(answers)}, be and is hereby appointed as auditor of the Company to hold office from the conclusion of this meeting until the conclusion of the next Annual General Meeting${atFee(answers)}.`,
  effects: recorded,
  filings: () => ['aud'],
  missing: answers => (answerText(answers, 'firm') ? '' : 'Which firm?'),
}

/**
 * The name comes straight from the book and not through `firm`, so it is formatted and escaped
 * here. The phrase is built only when currentAuditor yields a name.
 */
function inPlaceOf(view: BookView) {
  const current = currentAuditor(view)
  return current && ` in place of the retiring auditor, ${escapePaper(auditorName(current))}`
}
