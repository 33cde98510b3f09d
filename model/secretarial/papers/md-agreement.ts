/*
 * Drafts the agreement between the company and its managing director from the answers of the
 * appointing item. Term, notice and pay have wording to fall back on, so the text reads as
 * complete even if those were left blank. The small functions below word the parts that vary: who
 * acts for the company, the notice period and the pay. The document set adds the signatures, and
 * its choice of the company's signer has to match the one made here.
 */
import { answerDate, answerNumber, answerText } from '../answers'
import type { BookView } from '../book-view'
import { USUAL_NOTICE, USUAL_TERM } from '../decisions/officers'
import { holder, paragraphs } from '../decisions/wording'
import { resolutionName } from '../earlier-resolution'
import type { DecidedItem, PaperContext } from '../event-paper'
import { escapePaper } from '../paper-text'
import { boldName, chairOrSigner, paperName, personParticulars } from '../people-phrases'
import { amountInWords, COMPANIES_ACT, formatTk, onOneLine, paperDate } from '../phrases'

/** What the managing director and the company sign, as the resolution approves it. */
export function mdAgreementText(context: PaperContext, { answers }: DecidedItem) {
  const { C, date } = context
  const id = holder(answers)
  const term = answerText(answers, 'term') || USUAL_TERM
  // Tells an open term from a fixed length. One that starts with "until" is printed as it stands,
  // while "three years" becomes "for three years, unless it ends earlier under this agreement".
  // The test is for lower case, and an "Until" would be given a "for".
  const isOpen = term.startsWith('until')
  // Escaped here because clause 7 only adds the possessive ending: "three months" becomes "three
  // months'" and "one month" becomes "one month's".
  const notice = escapePaper(answerText(answers, 'notice') || USUAL_NOTICE)
  // Every clause is present whatever the answers are, which is why the clause numbers can be
  // written into the text. A clause that could be left out would need them to be counted.
  return paragraphs(
    ":: **MANAGING DIRECTOR'S AGREEMENT**",
    `This agreement is made on ${paperDate(date)} between ${companyParty(C, id)} (the "Company"); and ${personParticulars(C, id)} (the "Managing Director").`,
    `**1. Appointment.** By ${resolutionName(context)}, the Company has appointed ${paperName(C, id)} as its Managing Director, who accepts the office on the terms below.`,
    `**2. Term.** The appointment runs from ${answerDate(answers, 'effective', date)} ${isOpen ? escapePaper(term) : `for ${escapePaper(term)}, unless it ends earlier under this agreement`}. It ends at once if the Managing Director ceases to be a director of the Company.`,
    '**3. Duties and powers.** The Managing Director manages the business of the Company under the direction of the Board, with the powers that the Articles of Association confer and those that the Board delegates; devotes to it the time and attention that it needs; and acts in good faith and in the interest of the Company.',
    `**4. Remuneration.** ${remuneration(answerNumber(answers, 'pay'))} Expenses properly incurred on the business of the Company are reimbursed against receipts.`,
    '**5. Leave and benefits.** The Managing Director has the leave and the benefits that the Company gives its senior employees, and others that the Board approves.',
    '**6. Confidentiality.** The Managing Director keeps the business, accounts, customers and papers of the Company confidential, during the appointment and after it, except where the law or the proper conduct of the business requires their disclosure, and returns all property and papers of the Company when the appointment ends.',
    `**7. Ending the agreement.** Either side may end this agreement by ${possessive(notice)} notice in writing. The Company may end it at once for gross misconduct, or where ${COMPANIES_ACT} or the Articles of Association require it.`,
    '**8. Law.** This agreement is governed by the laws of Bangladesh.',
    'Signed by both sides on the dates shown below.',
  )
}

function companyParty(C: BookView, appointee: string) {
  const { reg, address } = C.co
  // The appointee's id goes along with the request because that person is the other party to the
  // agreement. The layout in the document set asks in the same way, so that the person named here
  // is the one who signs.
  const signer = chairOrSigner(C, appointee)
  // A missing registration number or address leaves an empty value, which is filtered out before
  // joining, so no stray comma or half phrase remains. A signer without a designation is called
  // Director.
  const details = [
    'a company incorporated in Bangladesh under the Companies Act, 1994',
    reg && `registration no. ${escapePaper(reg)}`,
    address && `having its registered office at ${escapePaper(onOneLine(address))}`,
    `acting through ${boldName(C, signer)}, ${escapePaper(C.designation(signer) || 'Director')}`,
    'authorised by the Board',
  ]
  return `**${escapePaper(C.legal)}**, ${details.filter(Boolean).join(', ')}`
}

/** "three months'", "one month's" */
const possessive = (time: string) => (time.endsWith('s') ? `${time}'` : `${time}'s`)

/**
 * A pay of 0 takes the second wording, so the agreement never promises a zero amount but leaves
 * the figure to the Board. Any other amount is given in figures and in words, both from the same
 * number.
 */
const remuneration = (pay: number) =>
  pay
    ? `The Company pays the Managing Director ${formatTk(pay)} (${amountInWords(pay)}) a month, subject to tax deducted at source. The Board may revise it.`
    : 'The Company pays the Managing Director the remuneration that the Board fixes from time to time, subject to tax deducted at source.'
