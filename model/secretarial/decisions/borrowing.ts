/*
 * Words two board decisions at the two ends of a loan: borrowing against a charge, and noting that
 * the charge is satisfied. The first builds its texts from what was typed, through small helpers
 * for the lender, amount, facility and security, so that note, minute and resolution describe the
 * same deal. The second asks for the id of a charge, looks it up among the charges of the book and
 * takes date, lender and amount from there. Both give the filings that follow as short codes, and
 * a message while an answer is wanting.
 */
import { pluralWord } from '../../words'
import { answerList, answerNumber, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import { usualBank } from '../company-facts'
import type { DecisionSpec } from '../decision'
import { escapePaper } from '../paper-text'
import { namesWithDesignations, signerPhrase } from '../people-phrases'
import {
  amountInWords,
  articleFor,
  COMPANIES_ACT,
  FURTHER_RESOLVED,
  formatTk,
  paperDate,
  REGISTRAR,
  RESOLVED,
} from '../phrases'
import { choice, firstTwoDirectors, signerField } from './questions'
import { paragraphs, phrase, written } from './wording'

/**
 * Serves as placeholder, as default and as fallback in the resolution. The placeholder is read
 * while the module loads, so this must stand above createCharge.
 */
const USUAL_PROPERTY = 'its stock in trade, book debts and receivables, present and future'

export const createCharge: DecisionSpec = {
  key: 'charge',
  name: 'Borrow and give security (a charge)',
  desc: "Needs a board meeting. Register it with RJSC within 21 days or it's void.",
  body: 'board',
  group: 'bank',
  extract: true,
  meetingOnly: true,
  asks: [
    { key: 'holder', label: 'Lender', kind: 'text', def: usualBank },
    { key: 'facility', label: 'Facility', kind: 'text', placeholder: 'overdraft / term loan / LC limit' },
    { key: 'amount', label: 'Up to (Tk)', kind: 'money' },
    choice('chargeKind', 'Security', ['hypothecation', 'mortgage', 'lien', 'pledge', 'floating charge']),
    {
      key: 'property',
      label: 'Over what',
      kind: 'long',
      optional: true,
      placeholder: USUAL_PROPERTY,
      def: () => USUAL_PROPERTY,
    },
    { key: 'signers', label: 'Who signs the charge documents', kind: 'directors', def: firstTwoDirectors },
  ],
  title: answers =>
    `Borrowing of up to ${amountOf(answers)} from ${answerText(answers, 'holder') || 'the bank'} and creation of a charge`,
  note: answers =>
    `${lender(answers)} has sanctioned ${facility(answers)} of up to ${amountOf(answers)} to the Company. The Board is asked to accept it on the terms of the sanction letter and, as security, to create ${security(answers)}.`,
  minute: answers =>
    `The Chairman placed before the Board the letter by which ${lender(answers)} had sanctioned ${facility(answers)} of up to ${amountOf(answers)} to the Company, against ${security(answers)}.`,
  wording: (answers, view) => {
    const signers = answerList(answers, 'signers')
    // With no signers picked the count is taken as 2, so that the plural verb agrees with the
    // "[directors]" that stands in for them. One signer gives "be and is hereby authorised", two
    // or more "be and are hereby authorised jointly".
    const authorised = pluralWord(
      signers.length || 2,
      'be and is hereby authorised',
      'be and are hereby authorised jointly',
    )
    // Three resolutions in the order of events: take the loan and create the charge, sign its
    // documents, file and enter it. The twenty-one days are written out here and given as a figure
    // in desc, so the two must be kept alike.
    return paragraphs(
      `${RESOLVED} the Company do avail ${facility(answers)} of up to ${amountOf(answers)} (${amountInWords(answerNumber(answers, 'amount'))}) from ${lender(answers)} on the terms of the sanction letter placed before the meeting and initialled by the Chairman for identification, and that, as security, the Company do create ${security(answers)}, in favour of ${lender(answers)}.`,
      `${FURTHER_RESOLVED} ${namesWithDesignations(view, signers) || '[directors]'} ${authorised} to sign and execute the charge documents on behalf of the Company.`,
      `${FURTHER_RESOLVED} the particulars of the charge be filed with ${REGISTRAR} within twenty-one days of its creation under section 159 of ${COMPANIES_ACT}, and be entered in the Company's Register of Mortgages and Charges.`,
    )
  },
  effects: answers => [
    `Adds the charge in favour of ${answerText(answers, 'holder') || 'the lender'} to the register of charges.`,
  ],
  filings: () => ['xviii'],
  // Lender and an amount above zero are required. Facility, kind of security, property and signers
  // aren't checked, because the wording has a fallback for each of them.
  missing: answers => {
    if (!answerText(answers, 'holder')) return 'Who is the lender?'
    return answerNumber(answers, 'amount') > 0 ? '' : 'Up to how much?'
  },
}

const lender = (answers: DecisionAnswers) => phrase(answers, 'holder', 'Lender')

const amountOf = (answers: DecisionAnswers) => formatTk(answerNumber(answers, 'amount'))

/** "an overdraft facility", whichever of these words were typed */
function facility(answers: DecisionAnswers) {
  // Takes off a leading "a" or "an" and a closing "facility", which the next line puts back in one
  // form. The g flag lets both go in one pass: "An overdraft facility" becomes "overdraft" and
  // then "an overdraft facility". Where "facility" alone was typed nothing is left, and the
  // placeholder is used.
  const name = phrase(answers, 'facility').replace(/^an?\s+|\s*\bfacility$/gi, '')
  return name ? `${articleFor(name)} ${name} facility` : 'a [facility]'
}

/**
 * The fallback to the usual property still matters although the field has a default: the field is
 * optional and may have been emptied.
 */
const security = (answers: DecisionAnswers) =>
  `a charge by way of ${written(answers, 'chargeKind') || 'hypothecation'} over ${phrase(answers, 'property') || USUAL_PROPERTY}`

export const satisfyCharge: DecisionSpec = {
  key: 'charge-satisfy',
  name: 'A loan is repaid (charge satisfied)',
  desc: 'Notes the satisfaction; file it with RJSC.',
  body: 'board',
  group: 'bank',
  asks: [{ key: 'chargeId', label: 'Which charge', kind: 'charge' }, signerField('Who files with RJSC')],
  title: (answers, view) => `Satisfaction of the charge in favour of ${lenderOf(view, answers)}`,
  note: (answers, view) =>
    `The facility secured by ${describe(view, answers)} has been repaid in full. The Board is asked to note the satisfaction of the charge.`,
  minute: (answers, view) =>
    `The Chairman informed the Board that the facility secured by ${describe(view, answers)} had been repaid in full.`,
  wording: (answers, view) => {
    // The amount comes from the recorded charge, not from an answer. Without a charge, or with an
    // amount of zero, the words "securing ..." are left out.
    const amount = chargeOf(view, answers)?.amount
    return `${RESOLVED} the satisfaction in full of ${describe(view, answers)}${amount ? ` securing ${formatTk(amount)}` : ''} be and is hereby noted, and that ${signerPhrase(view, answers)} be and is hereby authorised to obtain the letter of satisfaction from the lender and to file the memorandum of satisfaction with ${REGISTRAR}.`
  },
  effects: (answers, view) => [`Marks the charge in favour of ${lenderOf(view, answers)} as satisfied.`],
  filings: () => ['sat'],
  // A charge that carries a date of satisfaction is answered with that date, so that it isn't
  // satisfied a second time unnoticed.
  missing: (answers, view) => {
    const charge = chargeOf(view, answers)
    if (!charge) return 'Which charge?'
    return charge.satisfied ? `This charge was satisfied on ${paperDate(charge.satisfied)} already.` : ''
  },
}

/**
 * Gives undefined while no charge is picked or when the id is no longer in the book. Callers must
 * allow for that, as drafts are worded before the answers are complete.
 */
const chargeOf = ({ b }: BookView, answers: DecisionAnswers) =>
  b.charges.find(({ id }) => id === answerText(answers, 'chargeId'))

/**
 * Plain text for the title and the list of effects. The wording of the papers goes through
 * describe, which escapes the name.
 */
const lenderOf = (view: BookView, answers: DecisionAnswers) => chargeOf(view, answers)?.holder || 'the lender'

function describe(view: BookView, answers: DecisionAnswers) {
  // An unknown charge is read as an empty one, so that both fields become empty strings and the
  // sentence shows "[date]" and "[Lender]" in their places.
  const { date = '', holder = '' } = chargeOf(view, answers) ?? {}
  return `the charge created on ${paperDate(date) || '[date]'} in favour of ${escapePaper(holder) || '[Lender]'}`
}
