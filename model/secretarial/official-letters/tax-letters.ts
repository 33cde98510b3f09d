/*
 * Holds the letters a company sends about tax: to the revenue board, to its tax circle and to
 * customers. Each spec asks its questions, then builds the address, subject and body from the
 * answers and the company's record. Bodies are paper text, so typed answers go in through helpers
 * that escape or phrase them, with a fallback word where an answer is still missing. The questions
 * about a new office are exported, because the public notice of a move asks the same ones. Both
 * letters to the tax circle share one function for their address.
 */
import { listed } from '../../words'
import { answerNumber, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionQuestion } from '../decision'
import { paragraphs, phrase, written } from '../decisions/wording'
import { escapePaper, escapePaperJoined } from '../paper-text'
import { formatTk, paperDate } from '../phrases'
import { lastOfficeMove } from './last-decisions'
import { ADDRESS_FIELD, addressee, dayOf, plain, registeredName, registrationLine } from './letter-phrases'
import type { LetterSpec } from './official-letter'

/**
 * Cited in the startup application, in the letter to customers and in that letter's list of
 * enclosures; one constant keeps the three the same.
 */
const VAT_EXEMPTION = 'SRO No. 147-Ain/2026/352-Mushak'

/** Where the registered office is now, as the last decision on it says. */
export const NEW_OFFICE_ASKS: DecisionQuestion[] = [
  {
    key: 'newAddress',
    label: 'New address',
    kind: 'long',
    // A default is a function of the view, so it's worked out from the book as it stands when the
    // question is asked. Without an address from a recorded move, the company's own address is
    // suggested.
    def: view => lastOfficeMove(view).address || view.co.address,
  },
  { key: 'from', label: 'From', kind: 'date', def: view => lastOfficeMove(view).from },
]

/**
 * `taxCircleAddressee` is read while this array is being built, which works because it's a hoisted
 * `function` declaration further down.
 */
export const TAX_LETTERS: LetterSpec[] = [
  {
    key: 'nbr-startup',
    name: 'Apply for startup registration (NBR)',
    desc: 'Before 30 June of the year after incorporation.',
    group: 'tax',
    kind: 'application',
    asks: [
      {
        key: 'activity',
        label: 'What the company does',
        kind: 'long',
        placeholder: 'develops software with which garment factories plan their production',
      },
      { key: 'turnover', label: 'Turnover last year (Tk, optional)', kind: 'money', optional: true },
    ],
    to: () => [
      'The Chairman',
      'National Board of Revenue',
      'Rajaswa Bhaban, Plot F-1/A, Agargaon',
      'Sher-e-Bangla Nagar, Dhaka 1207',
    ],
    subject: () => 'Application for registration as a startup',
    // The activity completes a sentence about the company, so the answer has to begin with a verb,
    // as the placeholder does: "was incorporated on … and develops software …".
    body: (answers, view) => {
      const { incorporated } = view.co
      // Optional: when it's blank or zero the sentence about turnover is left out altogether, so
      // the letter never states a turnover of nothing.
      const turnover = answerNumber(answers, 'turnover')
      return paragraphs(
        `**${escapePaper(view.legal)}** (${registrationLine(view) || 'registration details'}) ${incorporated && `was incorporated on ${paperDate(incorporated)} and `}${phrase(answers, 'activity', 'activity')}.`,
        `We request you to register the Company as a startup under the Income Tax Act, 2023 and the related rules, so that it may have the exemptions of registered startups, including the VAT exemption under ${VAT_EXEMPTION}.${turnover ? ` Our turnover for the last income year was ${formatTk(turnover)}.` : ''}`,
        'The documents listed below are enclosed. We shall provide anything further you require.',
      )
    },
    enclosures: () => [
      'Certificate of Incorporation',
      'Memorandum and Articles of Association',
      'Company e-TIN certificate',
      'VAT registration certificate (BIN)',
      'Trade licence',
      'List of directors and shareholders (Form XII and Schedule X)',
      'Description of the business and its innovation',
    ],
    review:
      "The route, the form, who receives this application and NBR's address weren't confirmed. Check with your tax adviser before sending; the deadline is 30 June of the year after incorporation.",
    clock:
      'A company incorporated after 1 July 2023 must register by 30 June of the year after incorporation, or it loses the startup benefits.',
    // Dates here are year-month-day text, which sorts in date order, so a plain `<` is enough:
    // 2023-06-30 gets the message and 2023-07-01 doesn't. With no incorporation date there is
    // nothing to judge and the check passes.
    check: (_answers, { co }) =>
      co.incorporated && co.incorporated < '2023-07-01'
        ? `Incorporated on ${paperDate(co.incorporated)}: the startup route covers companies incorporated on or after 1 July 2023. Check with your tax adviser before applying.`
        : '',
  },
  {
    key: 'no-vds',
    name: 'Tell customers not to deduct VAT (registered startup)',
    desc: 'To customers and the landlord: no VAT or VDS on our invoices.',
    group: 'tax',
    kind: 'letter',
    asks: [
      { key: 'toName', label: 'To', kind: 'text', placeholder: 'The Accounts Manager, Surma Textiles Ltd' },
      ADDRESS_FIELD,
      { key: 'regNo', label: 'Startup registration no.', kind: 'text', def: ({ co }) => co.startupNo },
    ],
    to: answers => addressee(answers),
    subject: () => 'VAT exemption as a registered startup: no VAT or VDS on our invoices',
    // The dates of the exemption and the duty not to deduct are fixed wording that goes with the
    // order in `VAT_EXEMPTION`; if that constant is changed, this sentence must be read again with
    // it.
    body: (answers, view) =>
      paragraphs(
        `${registeredName(view)} is registered with the National Board of Revenue as a startup (registration no. ${written(answers, 'regNo', 'number')}). Under ${VAT_EXEMPTION}, supplies by a registered startup are exempt from VAT from 1 July 2026 to 30 June 2035, and VAT is not to be deducted at source from payments to it.`,
        'We therefore request you not to deduct VAT at source (VDS) from your payments to us. A copy of the registration is enclosed.',
      ),
    enclosures: () => ['Copy of the startup registration certificate', `Copy of ${VAT_EXEMPTION}`],
    review: 'Confirm the exemption covers your supplies before relying on it.',
  },
  {
    key: 'tax-cert-request',
    name: 'Ask a customer for a tax (TDS/VDS) certificate',
    desc: 'For tax and VAT deducted from our bills.',
    group: 'tax',
    kind: 'letter',
    asks: [
      { key: 'toName', label: 'To', kind: 'text' },
      ADDRESS_FIELD,
      { key: 'period', label: 'For payments in', kind: 'text', placeholder: 'July to September 2026' },
    ],
    to: answers => addressee(answers),
    // Uses `plain` where the body uses `phrase` for the same answer. The body is paper text, in
    // which a backslash escapes the next character; `paperPage` sets a subject as it is, so an
    // escape there would show in print.
    subject: answers =>
      `Certificates of tax and VAT deducted at source, ${plain(answers, 'period', 'period')}`,
    body: (answers, view) =>
      paragraphs(
        `You have deducted income tax and VAT at source from your payments to ${registeredName(view)} for the period ${phrase(answers, 'period', 'period')}.`,
        'Please send us the certificates of tax deducted at source and the VAT deduction certificates (Mushak 6.6), with the challan details, so that we can claim the credit in our returns.',
      ),
  },
  {
    key: 'tax-practitioner',
    name: 'Authorise a tax practitioner',
    desc: 'To represent the company before the tax circle.',
    group: 'tax',
    kind: 'letter',
    asks: [
      {
        key: 'name',
        label: 'Practitioner',
        kind: 'text',
        placeholder: 'Shahana Akter, Income Tax Practitioner',
      },
      {
        key: 'year',
        label: 'For tax year',
        kind: 'text',
        placeholder: '2026-27',
        hint: 'The Income Tax Act, 2023 speaks of the tax year (income year 2025-26 is tax year 2026-27).',
      },
    ],
    to: taxCircleAddressee,
    subject: answers =>
      `Authorisation of income tax practitioner, tax year ${plain(answers, 'year', 'year')}`,
    // One paragraph, so it's returned as a string without `paragraphs`. The stars around the
    // practitioner's name make it bold.
    body: (answers, view) =>
      `${registeredName(view)} authorises **${phrase(answers, 'name', 'practitioner')}** to appear for it and represent it before you in all proceedings for the tax year ${phrase(answers, 'year', 'year')}, to file returns and statements, to receive notices and orders, and to do all things necessary on its behalf.`,
    review: "Check whether your circle wants this on its own form, and the practitioner's enrolment number.",
  },
  {
    key: 'tax-address',
    name: 'Tell the tax circle of a new address',
    desc: 'After the registered office moves.',
    group: 'tax',
    kind: 'letter',
    asks: NEW_OFFICE_ASKS,
    to: taxCircleAddressee,
    subject: () => 'Change of the registered office address',
    // The address is escaped line by line and stays one paragraph, because its lines are joined by
    // single line breaks; a blank line between them would split it.
    body: (answers, view) =>
      paragraphs(
        `The registered office of ${registeredName(view)} has been shifted, with effect from ${dayOf(answers, 'from')}, to:`,
        escapePaperJoined(answerText(answers, 'newAddress')),
        'Kindly update your records. The notice filed with the Registrar of Joint Stock Companies and Firms is enclosed.',
      ),
    // The entries stand without numbers, since `paperPage` numbers enclosures in the order of the
    // list.
    enclosures: () => ['Certified copy of the Board resolution', 'Form VI as filed with RJSC'],
    review:
      'The e-TIN and the VAT registration (BIN) are updated online; this letter tells your tax circle. Send a similar letter to your VAT division if it asks for one.',
  },
]

/**
 * Matches anywhere in a line and in either case, so "Taxes Zone-3, Dhaka" counts as naming a city.
 * A city that isn't in the list is treated as missing.
 */
const CITY =
  /dhaka|chattogram|khulna|rajshahi|sylhet|barishal|rangpur|mymensingh|cumilla|gazipur|narayanganj/i

/**
 * Gives the office, then the circle as recorded, then a `[City]` blank to fill in if none of the
 * circle's lines names a city. With no circle recorded, the lines are the bracketed blanks, which
 * name no city either, so `[City]` follows them. The lines are escaped because `paperPage`
 * unescapes each address line before printing it.
 */
function taxCircleAddressee(_answers: DecisionAnswers, { co }: BookView) {
  const lines = listed(co.taxCircle || '[Circle], [Taxes Zone]')
  return [
    'The Deputy Commissioner of Taxes',
    ...lines.map(escapePaper),
    ...(lines.some(line => CITY.test(line)) ? [] : ['[City]']),
  ]
}
