/*
 * Describes the decision to shift the registered office: what is asked, the texts for the notice,
 * minutes and resolution, a letter to the bank, and the filings that follow. Its functions work
 * from the same answers and view, so a text can be drawn up before everything is filled in, with
 * brackets where an address is lacking. `missing` is what tells that the address still has to be
 * given.
 */
import { answerDate, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec } from '../decision'
import { escapePaper, escapePaperJoined } from '../paper-text'
import { signerPhrase } from '../people-phrases'
import { COMPANIES_ACT, FURTHER_RESOLVED, onOneLine, REGISTRAR, RESOLVED } from '../phrases'
import { bankAddressLines } from './bank-account'
import { EFFECTIVE_FIELD, signerField } from './questions'
import { paragraphs, theBoard, written } from './wording'

export const moveRegisteredOffice: DecisionSpec = {
  key: 'office-move',
  name: 'Move the registered office',
  desc: 'Needs a board meeting. Tell RJSC within 28 days.',
  body: 'board',
  group: 'company',
  extract: true,
  meetingOnly: true,
  asks: [
    {
      key: 'address',
      label: 'New address',
      kind: 'long',
      hint: 'Within the same city. A move to another city changes the Memorandum and needs your adviser.',
    },
    EFFECTIVE_FIELD,
    signerField('Who files with RJSC'),
  ],
  title: () => 'Shifting of the registered office',
  note: (answers, view) =>
    `The Board is asked to consider the proposal to shift the registered office ${fromTo(answers, view)}.`,
  minute: (answers, view) =>
    `The Chairman placed before the Board the proposal to shift the registered office ${fromTo(answers, view)}.`,
  // The twenty-eight days are written out here and again in `desc`, while the due date comes from
  // `days` of `vi` in RJSC_FILINGS. The three have to be changed together.
  wording: (answers, view, { date }) =>
    paragraphs(
      `${RESOLVED} the registered office of the Company be shifted ${fromTo(answers, view)} with effect from ${answerDate(answers, 'effective', date)}.`,
      `${FURTHER_RESOLVED} ${signerPhrase(view, answers)} be and is hereby authorised to file notice of the new situation of the registered office (Form VI) with ${REGISTRAR} within twenty-eight days under section 77 of ${COMPANIES_ACT}, and to inform the Company's bankers, the tax and VAT authorities and the licensing authority.`,
    ),
  // The letter goes to the first bank in the settings that isn't closed; further open accounts get
  // none. With no open bank `bankAddressLines` is given undefined.
  follow: (answers, view, context) => [
    {
      key: 'office-bank',
      kind: 'letter',
      category: 'banking',
      title: 'Letter to the bank: new registered office',
      letter: {
        to: bankAddressLines(view.s.banks.find(({ closed }) => !closed)),
        subject: 'Change of the registered office address',
        body: paragraphs(
          `${theBoard(context)} resolved to shift the registered office of the Company with effect from ${answerDate(answers, 'effective', context.date)} to:`,
          escapePaperJoined(answerText(answers, 'address')) || '[new address]',
          'Kindly update your records and send all correspondence there. A certified copy of the resolution is enclosed.',
        ),
        signerId: answerText(answers, 'signerId'),
        enclosures: ['Certified copy of the Board resolution'],
      },
    },
  ],
  effects: answers => [
    `Changes the registered office in the company record to ${onOneLine(answerText(answers, 'address')) || 'the new address'}. The letterhead reminder will ask you to check it.`,
  ],
  // Days run from the effective date, not from the meeting: a move with effect from 1 March has
  // Form VI due on 29 March and the licence records on 31 March.
  filings: () => ['vi', 'lic'],
  missing: answers =>
    answerText(answers, 'address').length < SHORTEST_ADDRESS ? 'Give the new address in full.' : '',
}

/**
 * Counted in characters: seven are refused, eight pass. It catches an empty or barely begun
 * answer, and doesn't check that the address is in the same city.
 */
const SHORTEST_ADDRESS = 8

/**
 * The old address is read from the company record at the time of writing, so the text has to be
 * drawn up before that record takes the new one.
 */
const fromTo = (answers: DecisionAnswers, { co }: BookView) =>
  `from ${escapePaper(onOneLine(co.address)) || '[present address]'} to ${written(answers, 'address', 'new address')}`
