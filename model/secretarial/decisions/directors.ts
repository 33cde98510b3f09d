/*
 * Describes two board items, the appointment of a director and a director's departure, with their
 * texts, register effects and filings. In each, one select answer steers the wording: the position
 * for an appointment, the reason for a departure. An appointment also produces the consent letter
 * that the appointee signs. The two meet in boardAfter, which replays earlier appointments and
 * departures of the same meeting, so a replacement appointed first lets a director leave a board
 * of two.
 */
import { answerDate, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec, ItemContext } from '../decision'
import { escapedLines, escapePaper } from '../paper-text'
import { boldName, paperName, personParticulars, signerPhrase } from '../people-phrases'
import { COMPANIES_ACT, FURTHER_RESOLVED, onOneLine, REGISTRAR, RESOLVED } from '../phrases'
import { choice, chosen, EFFECTIVE_FIELD, signerField } from './questions'
import { appointee, paragraphs, phrase } from './wording'

/**
 * These texts are the options on offer, the stored answers and part of the note's sentence all at
 * once, so each has to read on after "to act, if appointed, as".
 */
const ADDITIONAL = 'an additional director, to hold office until the next AGM'
const CASUAL_VACANCY = 'a director to fill a casual vacancy'
const NOMINEE = 'a nominee director'
/**
 * Has to stand above the spec, because choice reads it while the module loads.
 */
const POSITIONS = [ADDITIONAL, CASUAL_VACANCY, NOMINEE] as const

export const appointDirector: DecisionSpec = {
  key: 'director-appoint',
  name: 'Appoint a director',
  desc: 'The resolution, their consent to act, the register and the forms for RJSC.',
  body: 'board',
  group: 'people',
  extract: true,
  // Filling a casual vacancy is the one position that can't be decided by circulation.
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
      // Only a nominee has someone behind the appointment, so the question stays hidden for the
      // other positions.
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
  // The first paragraph appoints, the second sends someone to file the forms. The signer comes
  // from the answers here, since the decision asks who files.
  wording: (answers, view, context) => {
    const id = holder(answers)
    return paragraphs(
      `${RESOLVED} ${personParticulars(view, id)}, having given written consent to act, be and is hereby appointed ${appointedAs(view, answers, context)}.`,
      `${FURTHER_RESOLVED} ${signerPhrase(view, answers, id)} be and is hereby authorised to file Form XII with ${REGISTRAR} within fourteen days under section 115(2), and Form IX within thirty days under section 93(2), of ${COMPANIES_ACT}, and to enter the particulars of ${paperName(view, id)} in the Register of Directors.`,
    )
  },
  // The consent comes with the appointment whatever the position. The address lines and the body
  // are paper markup and need escaping, while the title and the subject are plain text.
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
        signerId: appointee(holder(answers)),
        enclosures: [],
      },
    },
  ],
  effects: (answers, view) => [`Adds ${holderOr(view, answers, 'them')} to the register of directors.`],
  filings: () => ['xii', 'ix'],
  // Somebody who is on the board already can't be appointed again; an empty string means that
  // nothing is in the way.
  missing: (answers, view) => {
    const id = holder(answers)
    if (!id) return 'Who is appointed?'
    return view.directors.some(director => director.id === id)
      ? `${view.name(id)} is already a director.`
      : ''
  },
}

const holder = (answers: DecisionAnswers) => answerText(answers, 'holderId')

/**
 * For plain text such as titles and effects. It falls back to the given words while nobody is
 * chosen or the name isn't known.
 */
const holderOr = (view: BookView, answers: DecisionAnswers, nobody: string) =>
  view.name(holder(answers)) || nobody

/**
 * The lookups below rely on getting one of POSITIONS back, as they have no other entries.
 */
const positionOf = (answers: DecisionAnswers) => chosen(answers, 'as', POSITIONS)

/**
 * Finishes the sentence "be and is hereby appointed". The shared part starts with "Director" and
 * no article, because one position puts "an Additional" before it and the others "a".
 */
function appointedAs(view: BookView, answers: DecisionAnswers, { date }: ItemContext) {
  const director = `Director of the Company with effect from ${answerDate(answers, 'effective', date)}`
  // Empty when nobody is named. The nominee's text then adds nothing, so no comma or "as the
  // nominee of" is left hanging.
  const nominatedBy = phrase(answers, 'nominatedBy')
  return {
    [ADDITIONAL]: `an Additional ${director}, to hold office until the conclusion of the next Annual General Meeting`,
    [CASUAL_VACANCY]: `a ${director} to fill a casual vacancy, to hold office until the date up to which the Director in whose place ${paperName(view, holder(answers))} is appointed would have held office`,
    [NOMINEE]: `a ${director}${nominatedBy && `, as the nominee of ${nominatedBy}`}`,
  }[positionOf(answers)]
}

/**
 * Writes the body of the consent in three parts: the declaration in the first person, a table of
 * the person's particulars, and the note on filing. The date is the same effective date that the
 * resolution uses, so the two papers agree.
 */
function consentToAct(view: BookView, answers: DecisionAnswers, { date }: ItemContext) {
  const id = holder(answers)
  const person = view.byId.get(id)
  // The keys become the labels in the table and their order the order of the rows. The address is
  // put on one line because a line break would end its row early. Nationality and other
  // directorships have words for a blank entry.
  const particulars = {
    Name: person?.name,
    "Father's or husband's name": person?.father,
    Address: onOneLine(person?.address ?? ''),
    Nationality: person?.nationality || 'Bangladeshi',
    Occupation: person?.occupation,
    'Other directorships': person?.otherDirs || 'None',
  }
  // The rows are joined by single line breaks so that they stay one table; paragraphs receives
  // them as one block between the two texts.
  return paragraphs(
    `I, ${personParticulars(view, id)}, hereby consent to act as a director of ${escapePaper(view.legal)} with effect from ${answerDate(answers, 'effective', date)}, if appointed, and confirm that I am not disqualified from acting as a director under ${COMPANIES_ACT}, and that I hold any qualification shares that the Articles of Association require.`,
    Object.entries(particulars)
      .map(([label, value]) => `| ${label} | ${escapePaper(value)} |`)
      .join('\n'),
    `This consent is given in the form prescribed as Form IX, and is to be filed with ${REGISTRAR} within thirty days under section 93(2) of ${COMPANIES_ACT}.`,
  )
}

const RESIGNED = 'resigned'
const VACATED = 'vacated office'
const DIED = 'died'
/**
 * Used by choice while the module loads, so it stands above the spec; reasonOf can stand below, as
 * it runs only when a text is asked for.
 */
const REASONS = [RESIGNED, VACATED, DIED] as const

export const directorLeaves: DecisionSpec = {
  key: 'director-leave',
  name: 'A director leaves',
  desc: 'Resignation, removal or death; updates the register and tells RJSC.',
  body: 'board',
  group: 'people',
  extract: true,
  // When the one who leaves is the managing director, only a meeting can decide it. The first test
  // makes the answer a plain false where there is no managing director.
  meetingOnly: (answers, { md }) => Boolean(md) && md?.id === holder(answers),
  asks: [
    { key: 'holderId', label: 'Who', kind: 'director' },
    choice('how', 'Why', REASONS),
    {
      key: 'letterDate',
      label: 'Date of the resignation letter',
      kind: 'date',
      // The meeting's date is offered first, and the same date is handed to answerDate in the
      // note, the minute and the wording.
      def: (_view, { date }) => date,
      // A death or a vacated office has no letter, so the date is asked for a resignation alone.
      show: answers => reasonOf(answers) === RESIGNED,
    },
    EFFECTIVE_FIELD,
  ],
  // Looks the text up by reason, as the note, the minute and the wording do; a new reason needs an
  // entry in all four.
  title: (answers, view) => {
    const name = holderOr(view, answers, 'a director')
    return {
      [RESIGNED]: `Resignation of ${name}`,
      [VACATED]: `Vacation of office by ${name}`,
      [DIED]: `Death of ${name}`,
    }[reasonOf(answers)]
  },
  note: (answers, view, { date }) => {
    const name = paperName(view, holder(answers))
    return {
      [RESIGNED]: `The Board is asked to accept the resignation of ${name} as a Director of the Company, tendered by letter dated ${answerDate(answers, 'letterDate', date)}.`,
      [VACATED]: `The Board is to record that ${name} has vacated office as a director under section 108 of ${COMPANIES_ACT}.`,
      [DIED]: `The Board is to record the death of ${name}, a Director of the Company.`,
    }[reasonOf(answers)]
  },
  minute: (answers, view, { date }) => {
    const name = paperName(view, holder(answers))
    return {
      [RESIGNED]: `The Chairman placed before the Board the letter dated ${answerDate(answers, 'letterDate', date)} by which ${name} resigned as a Director of the Company.`,
      [VACATED]: `The Chairman informed the Board that ${name} had vacated office as a director under section 108 of ${COMPANIES_ACT}.`,
      [DIED]: `The Chairman informed the Board of the death of ${name}, a Director of the Company.`,
    }[reasonOf(answers)]
  },
  wording: (answers, view, { date }) => {
    const id = holder(answers)
    const name = boldName(view, id)
    const from = answerDate(answers, 'effective', date)
    // Each text continues "RESOLVED THAT" and leaves the full stop to the paragraph below. For a
    // death the effective date is read as the day of death.
    const recorded = {
      [RESIGNED]: `the resignation of ${name} as a Director of the Company, tendered by letter dated ${answerDate(answers, 'letterDate', date)}, be and is hereby accepted with effect from ${from}, and that the Board's appreciation of the services rendered by ${paperName(view, id)} as a Director be placed on record`,
      [VACATED]: `the vacation of office by ${name} as a Director of the Company under section 108 of ${COMPANIES_ACT}, with effect from ${from}, be recorded, and that the Register of Directors be written up accordingly`,
      [DIED]: `the Board records with deep sorrow the death of ${name} on ${from}, places on record its appreciation of the services rendered to the Company as a Director, and records the office of Director as vacated from that date`,
    }[reasonOf(answers)]
    return paragraphs(
      `${RESOLVED} ${recorded}.`,
      `${FURTHER_RESOLVED} ${signerPhrase(view, {}, id)} be and is hereby authorised to file Form XII with ${REGISTRAR} within fourteen days under section 115(2) of ${COMPANIES_ACT}, to inform the Company's bankers, and to do all things necessary to give effect to this resolution.`,
    )
  },
  effects: (answers, view) => {
    // The name is tested before the possessive is added, so that an unknown one gives "their" and
    // not a bare "'s".
    const name = view.name(holder(answers))
    return [
      `Ends ${name ? `${name}'s` : 'their'} office as director (and as managing director or chairman, if held).`,
    ]
  },
  filings: () => ['xii'],
  // With three directors one may leave, since two remain. With two, the departure is refused
  // unless an earlier item has appointed somebody: 2 + 1 - 1 leaves 2.
  missing: (answers, view, context) => {
    const id = holder(answers)
    if (!id) return 'Which director?'
    return boardAfter(view, id, context) < 2
      ? 'A private company needs at least two directors (Act s.90(2)). Appoint another director at the same meeting first.'
      : ''
  },
}

const reasonOf = (answers: DecisionAnswers) => chosen(answers, 'how', REASONS)

/** How many directors are left, with those that the same meeting has appointed or let go by then. */
function boardAfter({ directors }: BookView, leaver: string, { before = [] }: ItemContext) {
  // A set of ids, so appointing someone who is already on the board doesn't count them twice.
  const board = new Set(directors.map(({ id }) => id))
  // Follows the order of the meeting, so someone appointed and then let go ends up off the board.
  // Only earlier items are here; an appointment placed after the departure doesn't help.
  for (const { key, answers, passed } of before) {
    // An item that was voted down changes nothing, while one without a result yet is counted as
    // passed.
    if (passed === false) continue
    if (key === appointDirector.key) board.add(holder(answers))
    if (key === directorLeaves.key) board.delete(holder(answers))
  }
  // Comes after the loop, so the leaver is off whatever the earlier items did. If one of them has
  // removed the same person, this has no further effect and nobody is subtracted twice.
  board.delete(leaver)
  return board.size
}
