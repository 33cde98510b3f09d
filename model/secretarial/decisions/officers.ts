/*
 * Drafts the board's appointment of a managing director, a chairman and a company secretary from
 * the answers, the company view and the item's date. The three share the same pattern: a chosen
 * holder, an effective date, a fallback phrase while nobody is chosen, and an effect that records
 * the new officer. The managing director's appointment adds more, because it may replace a sitting
 * one, may come with a draft agreement and carries a filing. Its helpers work out the predecessor,
 * the terms, the tenure and who signs.
 */
import { answerDate, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec } from '../decision'
import { boldName, chairOrSigner, designationOr, paperName, personParticulars } from '../people-phrases'
import { COMPANIES_ACT, FURTHER_RESOLVED, REGISTRAR, RESOLVED } from '../phrases'
import { choice, chosen, EFFECTIVE_FIELD } from './questions'
import { holder, holderOr, paragraphs } from './wording'

/** The agreement is then drafted with the minutes. */
const BY_DRAFT_AGREEMENT = 'in the draft agreement placed before the meeting'
const SETTLED_LATER = 'the Board may settle later'
const UNPAID = 'without remuneration'
/**
 * These strings are at once the options offered, the values compared in hasAgreement and the keys
 * of the wording lookup. They must stay above the decision below, which reads them while the
 * module loads.
 */
const TERMS = [BY_DRAFT_AGREEMENT, SETTLED_LATER, UNPAID] as const

/**
 * Serves as an option, as the field's default and as the fallback in tenure, so the three agree
 * when this value changes.
 */
export const USUAL_TERM = 'five years'
export const USUAL_NOTICE = 'three months'

export const appointManagingDirector: DecisionSpec = {
  key: 'md-appoint',
  name: 'Appoint the managing director',
  desc: 'Needs a board meeting. RJSC is told afterwards.',
  body: 'board',
  group: 'people',
  extract: true,
  meetingOnly: true,
  asks: [
    { key: 'holderId', label: 'Who', kind: 'director' },
    {
      key: 'term',
      label: 'For',
      kind: 'select',
      options: ['three years', USUAL_TERM, 'two years', 'one year', 'until the Board decides otherwise'],
      def: () => USUAL_TERM,
    },
    choice('terms', 'On the terms', TERMS),
    {
      key: 'pay',
      label: 'Monthly remuneration (Tk)',
      kind: 'money',
      optional: true,
      hint: 'Goes in the agreement VexoKX drafts. Leave empty to say "as the Board fixes from time to time".',
      show: hasAgreement,
    },
    {
      ...choice('notice', 'Notice to end the agreement', [USUAL_NOTICE, 'one month', 'six months']),
      show: hasAgreement,
    },
    EFFECTIVE_FIELD,
  ],
  title: (answers, view) =>
    `Appointment of ${holderOr(view, answers, 'the managing director')} as Managing Director`,
  note: (answers, view) =>
    `The Board is asked to appoint ${paperName(view, holder(answers))} as Managing Director of the Company${inPlaceOf(view, answers)}.`,
  minute: (answers, view) =>
    `The Board considered the appointment of ${paperName(view, holder(answers))} as Managing Director of the Company${inPlaceOf(view, answers)}.`,
  wording: (answers, view, { date }) => {
    // Comes back undefined when there is no managing director, or when the chosen person already
    // holds the office; in both cases the text leaves out the handover.
    const before = predecessor(view, answers)
    // "The same date" points back to the effective date, so this clause has to follow the tenure
    // in the resolution. It is undefined without a predecessor, hence the empty fallback where it
    // is inserted.
    const ceasing =
      before &&
      `, in place of ${boldName(view, before.id)}, who ceases to be Managing Director with effect from the same date`
    // A lookup rather than a chain of conditions: a new entry in TERMS needs a phrase here, or the
    // resolution would print "undefined" for it.
    const terms = {
      [BY_DRAFT_AGREEMENT]:
        'on the terms and conditions set out in the draft agreement placed before the meeting and initialled by the Chairman for identification',
      [SETTLED_LATER]: 'on such terms as the Board may settle',
      [UNPAID]: 'without remuneration',
    }[termsOf(answers)]
    // The authority to sign appears when there is an agreement to sign. On the other two terms the
    // sentence goes straight from "authorised" to filing the form.
    const signing = hasAgreement(answers) ? 'to sign the agreement on behalf of the Company and ' : ''
    return paragraphs(
      `${RESOLVED} ${boldName(view, holder(answers))}, a Director of the Company, be and is hereby appointed as the Managing Director of the Company ${tenure(answers, date)}${ceasing ?? ''}, ${terms}, and with such powers of management as are conferred by the Articles of Association or delegated by the Board from time to time.`,
      `${FURTHER_RESOLVED} ${agreementSigner(view, answers)} be and is hereby authorised ${signing}to file Form XII with ${REGISTRAR} within fourteen days under section 115(2) of ${COMPANIES_ACT}.`,
    )
  },
  effects: (answers, view) => {
    const before = predecessor(view, answers)
    const ceasing = before ? ` (${before.name} ceases to be Managing Director)` : ''
    return [`Records ${holderOr(view, answers, 'them')} as Managing Director${ceasing}.`]
  },
  filings: () => ['xii'],
  // Two different refusals: nobody chosen, and a choice that would change nothing because that
  // person is the managing director now.
  missing: (answers, view) => {
    const id = holder(answers)
    if (!id) return 'Who is appointed?'
    return view.md?.id === id ? `${view.md.name} is already the Managing Director.` : ''
  },
}

const termsOf = (answers: DecisionAnswers) => chosen(answers, 'terms', TERMS)

/**
 * Kept as a function declaration because the asks above refer to it while the module loads; an
 * arrow function in a const at this spot would throw there. It hides the pay and notice fields
 * unless the draft agreement is chosen.
 */
export function hasAgreement(answers: DecisionAnswers) {
  return termsOf(answers) === BY_DRAFT_AGREEMENT
}

/**
 * Relies on the view still showing the position before this decision takes effect. Once the new
 * holder is recorded there, the ids match and the outgoing person can no longer be found.
 */
const predecessor = ({ md }: BookView, answers: DecisionAnswers) =>
  md && md.id !== holder(answers) ? md : undefined

function inPlaceOf(view: BookView, answers: DecisionAnswers) {
  const before = predecessor(view, answers)
  return before ? `, in place of ${paperName(view, before.id)}` : ''
}

/** "for a term of five years with effect from 3 March 2026" */
function tenure(answers: DecisionAnswers, date: string) {
  const term = answerText(answers, 'term') || USUAL_TERM
  const from = `with effect from ${answerDate(answers, 'effective', date)}`
  // The one open-ended option starts with "until" and can't follow "for a term of", so the order
  // turns round: "with effect from 3 March 2026, to hold office until the Board decides
  // otherwise". A new open-ended option has to start the same way.
  return term.startsWith('until') ? `${from}, to hold office ${term}` : `for a term of ${term} ${from}`
}

/** Nobody signs their own agreement, and whoever was managing director until now signs as a director. */
function agreementSigner(view: BookView, answers: DecisionAnswers) {
  const id = chairOrSigner(view, holder(answers))
  // With no signer found, this plain phrase carries no commas, whereas the named form below ends
  // with one to close off the designation before "be and is hereby authorised".
  if (!id) return 'a Director'
  // The view still lists the outgoing managing director under that title, so the designation is
  // overridden here; the resolution would otherwise name someone by the office it has just ended.
  return `${paperName(view, id)}, ${id === view.md?.id ? 'Director' : designationOr(view, id, 'Director')},`
}

/**
 * Simpler than the managing director's: no predecessor is mentioned, no filing is listed, and the
 * term is open until the Board decides otherwise.
 */
export const electChairman: DecisionSpec = {
  key: 'chair-appoint',
  name: 'Elect the chairman',
  desc: "Who chairs the board's meetings.",
  body: 'board',
  group: 'people',
  asks: [{ key: 'holderId', label: 'Who', kind: 'director' }, EFFECTIVE_FIELD],
  title: (answers, view) => `Election of ${holderOr(view, answers, 'the chairman')} as Chairman`,
  note: (answers, view) =>
    `The Board is asked to elect ${paperName(view, holder(answers))} as Chairman of the Board.`,
  minute: () => 'The Board considered who should chair its meetings.',
  wording: (answers, view, { date }) =>
    `${RESOLVED} ${boldName(view, holder(answers))} be and is hereby elected Chairman of the Board of Directors with effect from ${answerDate(answers, 'effective', date)}, to hold office until the Board decides otherwise.`,
  effects: (answers, view) => [`Records ${holderOr(view, answers, 'them')} as Chairman.`],
  missing: answers => (holder(answers) ? '' : 'Who is elected?'),
}

/**
 * The field takes any person rather than a director, which is why the resolution gives the
 * person's particulars instead of calling them a Director of the Company.
 */
export const appointSecretary: DecisionSpec = {
  key: 'secretary-appoint',
  name: 'Appoint the company secretary',
  desc: 'At a meeting only (BSS-6).',
  body: 'board',
  group: 'people',
  meetingOnly: true,
  asks: [{ key: 'holderId', label: 'Who', kind: 'person' }, EFFECTIVE_FIELD],
  title: (answers, view) =>
    `Appointment of ${holderOr(view, answers, 'the company secretary')} as Company Secretary`,
  note: (answers, view) =>
    `The Board is asked to appoint ${paperName(view, holder(answers))} as Company Secretary, with the custody of the minute books and the statutory registers.`,
  minute: () => 'The Board considered the appointment of a Company Secretary.',
  wording: (answers, view, { date }) =>
    `${RESOLVED} ${personParticulars(view, holder(answers))}, be and is hereby appointed Company Secretary of the Company with effect from ${answerDate(answers, 'effective', date)}, on such terms as the Managing Director may settle, and that the custody of the minute books and statutory registers be entrusted to the Company Secretary at the registered office.`,
  effects: (answers, view) => [`Records ${holderOr(view, answers, 'them')} as Company Secretary.`],
  missing: answers => (holder(answers) ? '' : 'Who is appointed?'),
}
