/*
 * Describes the board item by which a director resigns, vacates office or dies. The chosen reason
 * picks the text in the title, note, minute and resolution, and decides whether a letter date is
 * asked for. Before the item can go ahead, missing works out who would still be on the board,
 * counting the items decided earlier at the same meeting, and refuses to let it fall below two.
 */
import { answerDate, answerText } from '../answers'
import { type DecisionAnswers, OFFICE_ROLE_LABELS } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec, ItemContext } from '../decision'
import { boldName, paperName, signerPhrase } from '../people-phrases'
import { COMPANIES_ACT, FURTHER_RESOLVED, paperDate, REGISTRAR, RESOLVED } from '../phrases'
import { appointDirector } from './appoint-director'
import { choice, chosen, EFFECTIVE_FIELD } from './questions'
import { holder, holderOr, paragraphs } from './wording'

const RESIGNED = 'resigned'
const VACATED = 'vacated office'
const DIED = 'died'
/**
 * Has to stand above the spec, because choice reads it while the module loads. A further reason
 * needs a text in each of the four lookups below.
 */
const REASONS = [RESIGNED, VACATED, DIED] as const

export const directorLeaves: DecisionSpec = {
  key: 'director-leave',
  name: 'A director leaves',
  desc: 'Resignation, removal or death; updates the register and tells RJSC.',
  body: 'board',
  group: 'people',
  extract: true,
  // The managing director's own departure can't be settled by circulation. A company without one
  // gets false.
  meetingOnly: (answers, { md }) => Boolean(md) && md?.id === holder(answers),
  asks: [
    { key: 'holderId', label: 'Who', kind: 'director' },
    choice('how', 'Why', REASONS),
    {
      key: 'letterDate',
      label: 'Date of the resignation letter',
      kind: 'date',
      // Starts as the day of the meeting until the real date of the letter is filled in.
      def: (_view, { date }) => date,
      show: answers => reasonOf(answers) === RESIGNED,
    },
    EFFECTIVE_FIELD,
  ],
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
    // All three texts are built and one is picked. Each has to read on after "RESOLVED THAT" and
    // end without a full stop, which is added below.
    const recorded = {
      [RESIGNED]: `the resignation of ${name} as a Director of the Company, tendered by letter dated ${answerDate(answers, 'letterDate', date)}, be and is hereby accepted with effect from ${from}, and that the Board's appreciation of the services rendered by ${paperName(view, id)} as a Director be placed on record`,
      [VACATED]: `the vacation of office by ${name} as a Director of the Company under section 108 of ${COMPANIES_ACT}, with effect from ${from}, be recorded, and that the Register of Directors be written up accordingly`,
      [DIED]: `the Board records with deep sorrow the death of ${name} on ${from}, places on record its appreciation of the services rendered to the Company as a Director, and records the office of Director as vacated from that date`,
    }[reasonOf(answers)]
    // The signer gets empty answers because this decision doesn't ask who files.
    return paragraphs(
      `${RESOLVED} ${recorded}.`,
      `${FURTHER_RESOLVED} ${signerPhrase(view, {}, id)} be and is hereby authorised to file Form XII with ${REGISTRAR} within fourteen days under section 115(2) of ${COMPANIES_ACT}, to inform the Company's bankers, and to do all things necessary to give effect to this resolution.`,
    )
  },
  effects: (answers, view) => {
    const name = view.name(holder(answers))
    return [
      `Ends ${name ? `${name}'s` : 'their'} office as director (and as managing director or chairman, if held).`,
    ]
  },
  filings: () => ['xii'],
  missing: (answers, view, { before, date }) => {
    const id = holder(answers)
    if (!id) return 'Which director?'
    const board = boardWith(view, before)
    // The delete does two jobs: it takes the leaver off before the count below, and its false
    // result reveals someone who wasn't on the board, whose office has an end date, or who left by
    // an earlier item.
    if (!board.delete(id)) return `${view.name(id)} isn't a director, or leaves already.`
    // Without an effective date the meeting's date counts.
    const day = answerText(answers, 'effective') || date
    // Looks for an open office that starts after the departure, such as one from 2026-04-01 when
    // the director leaves on 2026-03-05. Dates are year-first text, so comparing them as strings
    // follows the calendar.
    const later = view.b.offices.find(
      ({ holderId, role, from, to }) => holderId === id && role !== 'secretary' && !to && from > day,
    )
    if (later)
      return `${view.name(id)} became ${OFFICE_ROLE_LABELS[later.role]} on ${paperDate(later.from)}, after this. Undo that first.`
    // The leaver is already off, so three directors leave two and pass, while two leave one and
    // don't.
    return board.size < 2
      ? 'A private company needs at least two directors (Act s.90(2)). Appoint another director at the same meeting first.'
      : ''
  },
}

const reasonOf = (answers: DecisionAnswers) => chosen(answers, 'how', REASONS)

/** The directors who stay, with those that the same meeting has appointed or let go by then. */
function boardWith({ directors, officesOf }: BookView, before: ItemContext['before'] = []) {
  // An open office as secretary doesn't keep anyone on the board, and an office with an end date
  // is treated as given up already.
  const stays = (id: string) => officesOf(id).some(({ role, to }) => role !== 'secretary' && !to)
  const board = new Set(directors.flatMap(({ id }) => (stays(id) ? id : [])))
  for (const { key, answers, passed } of before) {
    // Only an explicit false is skipped; an item without a result yet counts as passed.
    if (passed === false) continue
    if (key === appointDirector.key) board.add(holder(answers))
    if (key === directorLeaves.key) board.delete(holder(answers))
  }
  return board
}
