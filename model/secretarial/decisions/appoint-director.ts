/*
 * Words the board's appointment of a director and the consent that the appointee signs. The
 * position chosen decides three things: whether a meeting is needed, whether a nominator is asked
 * for, and which term of office the resolution states. `missing` looks for the same person among
 * the present directors, the earlier items of the meeting and the offices in the book, so that
 * nobody is appointed twice.
 */
import { answerDate } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec, ItemContext } from '../decision'
import { escapedLines, escapePaper } from '../paper-text'
import { paperName, personParticulars, signerPhrase } from '../people-phrases'
import { COMPANIES_ACT, FURTHER_RESOLVED, onOneLine, REGISTRAR, RESOLVED } from '../phrases'
import { choice, chosen, EFFECTIVE_FIELD, signerField } from './questions'
import { holder, holderOr, paragraphs, phrase } from './wording'

/**
 * These texts are options, stored answers and paper text at once: the note prints them after "to
 * act, if appointed, as", so each needs its article and must read as part of a sentence.
 */
const ADDITIONAL = 'an additional director, to hold office until the next AGM'
const CASUAL_VACANCY = 'a director to fill a casual vacancy'
const NOMINEE = 'a nominee director'
/**
 * `as const` keeps the exact texts as types, so appointedAs can be checked to have a phrase for
 * each position.
 */
const POSITIONS = [ADDITIONAL, CASUAL_VACANCY, NOMINEE] as const

export const appointDirector: DecisionSpec = {
  key: 'director-appoint',
  name: 'Appoint a director',
  desc: 'The resolution, their consent to act, the register and the forms for RJSC.',
  body: 'board',
  group: 'people',
  extract: true,
  // Depends on the answer: filling a casual vacancy needs a meeting, while the other two positions
  // can also pass by circulation.
  meetingOnly: answers => positionOf(answers) === CASUAL_VACANCY,
  asks: [
    {
      key: 'holderId',
      label: 'Who',
      kind: 'person',
      hint: "Add them with their father's name and address: Form XII needs both.",
    },
    {
      ...choice('as', 'Appointed as', POSITIONS),
      hint: 'The Articles decide which the board may do (Table A, regs 82 and 79).',
    },
    {
      key: 'nominatedBy',
      label: 'Nominated by',
      kind: 'text',
      optional: true,
      // Hiding the question does not have to clear its answer: appointedAs uses the nominator's
      // name in the nominee phrase alone.
      show: answers => positionOf(answers) === NOMINEE,
    },
    EFFECTIVE_FIELD,
    signerField('Who files with RJSC'),
  ],
  title: (answers, view) => `Appointment of ${holderOr(view, answers, 'a director')} as a director`,
  note: (answers, view) =>
    `The Board is asked to appoint ${paperName(view, holder(answers))}, who has given written consent to act, if appointed, as ${positionOf(answers)}.`,
  minute: (answers, view) =>
    `The Chairman informed the Board that ${paperName(view, holder(answers))} had given written consent to act as a director of the Company, if appointed.`,
  wording: (answers, view, context) => {
    const id = holder(answers)
    return paragraphs(
      `${RESOLVED} ${personParticulars(view, id)}, having given written consent to act, be and is hereby appointed ${appointedAs(view, answers, context)}.`,
      `${FURTHER_RESOLVED} ${signerPhrase(view, answers, id)} be and is hereby authorised to file Form XII with ${REGISTRAR} within fourteen days under section 115(2), and Form IX within thirty days under section 93(2), of ${COMPANIES_ACT}, and to enter the particulars of ${paperName(view, id)} in the Register of Directors.`,
    )
  },
  // The letter runs the other way from most: it is addressed to the board, and the `appointee:`
  // signer makes the new director sign in their own name instead of the company's usual signer.
  follow: (answers, view, context) => [
    {
      key: 'consent',
      kind: 'letter',
      category: 'rjsc',
      title: `Form IX, consent to act as director: ${holderOr(view, answers, 'the director')}`,
      letter: {
        to: ['The Board of Directors', escapePaper(view.legal), ...escapedLines(view.co.address)],
        subject: 'Consent to act as a director',
        body: consentToAct(view, answers, context),
        signerId: `appointee:${holder(answers)}`,
        enclosures: [],
      },
    },
  ],
  effects: (answers, view) => [`Adds ${holderOr(view, answers, 'them')} to the register of directors.`],
  filings: () => ['xii', 'ix'],
  // Present directors come first because they get their own message. The other two sources both
  // mean an appointment made but not yet in force, and share one.
  missing: (answers, view, { date, before = [] }) => {
    const id = holder(answers)
    if (!id) return 'Who is appointed?'
    if (view.directors.some(director => director.id === id)) return `${view.name(id)} is already a director.`
    // An earlier item that is still undecided counts as an appointment; only one that failed
    // leaves the person free.
    const earlier = before.filter(({ key, passed }) => key === appointDirector.key && passed !== false)
    // An office counts if it has no end or ends after the day of the decision. For a decision on
    // 10 March, one that starts on 1 April without an end blocks the appointment, and one that
    // ended on 10 March does not.
    const isAppointed =
      earlier.some(item => holder(item.answers) === id) ||
      // from a later day on
      view.b.offices.some(
        ({ holderId, role, to }) => holderId === id && role === 'director' && (!to || to > date),
      )
    return isAppointed ? `${view.name(id)} has been appointed already.` : ''
  },
}

const positionOf = (answers: DecisionAnswers) => chosen(answers, 'as', POSITIONS)

/**
 * Completes "be and is hereby appointed", so each phrase starts with an article. All three are
 * built and one is picked. Without a nominator's name the nominee phrase ends after the effective
 * date.
 */
function appointedAs(view: BookView, answers: DecisionAnswers, { date }: ItemContext) {
  const director = `Director of the Company with effect from ${answerDate(answers, 'effective', date)}`
  const nominatedBy = phrase(answers, 'nominatedBy')
  return {
    [ADDITIONAL]: `an Additional ${director}, to hold office until the conclusion of the next Annual General Meeting`,
    [CASUAL_VACANCY]: `a ${director} to fill a casual vacancy, to hold office until the date up to which the Director in whose place ${paperName(view, holder(answers))} is appointed would have held office`,
    [NOMINEE]: `a ${director}${nominatedBy && `, as the nominee of ${nominatedBy}`}`,
  }[positionOf(answers)]
}

/**
 * The particulars become table rows under the declaration. A person not found in the book leaves
 * blanks, so a draft can be shown before anyone is chosen; nationality and other directorships
 * have defaults.
 */
function consentToAct(view: BookView, answers: DecisionAnswers, { date }: ItemContext) {
  const id = holder(answers)
  const person = view.byId.get(id)
  const particulars = {
    Name: person?.name,
    "Father's or husband's name": person?.father,
    Address: onOneLine(person?.address ?? ''),
    Nationality: person?.nationality || 'Bangladeshi',
    Occupation: person?.occupation,
    'Other directorships': person?.otherDirs || 'None',
  }
  // The address was put on one line above because a row ends at a line break. The rows are joined
  // by single breaks to stay one table.
  return paragraphs(
    `I, ${personParticulars(view, id)}, hereby consent to act as a director of ${escapePaper(view.legal)} with effect from ${answerDate(answers, 'effective', date)}, if appointed, and confirm that I am not disqualified from acting as a director under ${COMPANIES_ACT}, and that I hold any qualification shares that the Articles of Association require.`,
    Object.entries(particulars)
      .map(([label, value]) => `| ${label} | ${escapePaper(value)} |`)
      .join('\n'),
    `This consent is given in the form prescribed as Form IX, and is to be filed with ${REGISTRAR} within thirty days under section 93(2) of ${COMPANIES_ACT}.`,
  )
}
