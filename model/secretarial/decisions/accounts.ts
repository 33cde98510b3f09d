/*
 * Three decisions about a year's accounts: the board approves them and calls the AGM, then the
 * members adopt them and can declare a dividend. Each is a DecisionSpec, a record of questions
 * plus functions that turn the answers into the sentences of agenda, minutes and resolution. The
 * functions keep no state: they work from the answers, the view and the item's context. The
 * year-end question is shared, so all three decisions propose the same default and store the
 * answer under the same key.
 */
import { addDays, daysBetween, isDay } from '../../dates'
import { answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import { lastAccountsEnd } from '../company-facts'
import type { DecisionQuestion, DecisionSpec } from '../decision'
import { FURTHER_RESOLVED, ordinal, paperDate, RESOLVED } from '../phrases'
import { choice } from './questions'
import { paragraphs, phrase, writtenDay } from './wording'

/**
 * declareDividend spreads this question and replaces just the label. The key has to stay
 * `yearEnd`, because the titles, wordings and checks below look the answer up by it.
 */
const YEAR_END: DecisionQuestion = {
  key: 'yearEnd',
  label: 'Year ended',
  kind: 'date',
  def: (view, { date }) => lastAccountsEnd(view, date),
}

/** Neither the day of sending nor that of the meeting counts. */
const CLEAR_NOTICE = 22
/**
 * Both the option shown and the value that paysDividend compares with. If the text changes,
 * answers that hold the old text count as no dividend.
 */
const CASH_DIVIDEND = 'a cash dividend (give the rate)'

export const approveAccounts: DecisionSpec = {
  key: 'accounts-approve',
  name: 'Approve the accounts and call the AGM',
  desc: 'At a meeting only. Then hold the AGM.',
  body: 'board',
  group: 'accounts',
  meetingOnly: true,
  asks: [
    YEAR_END,
    {
      key: 'agmDate',
      label: 'AGM on',
      kind: 'date',
      // One day later than the minimum, which leaves a day to send the notice. For a board meeting
      // on 1 June this proposes 24 June, while 23 June is the earliest date that `missing`
      // accepts.
      def: (_view, { date }) => addDays(date, CLEAR_NOTICE + 1),
      hint: "21 clear days' notice to members (Act s.85, as amended in 2020): the day of sending and the day of the meeting don't count.",
    },
    { key: 'agmTime', label: 'AGM time', kind: 'text', def: () => '11:00 AM' },
    {
      key: 'record',
      label: 'Record date',
      kind: 'date',
      optional: true,
      hint: 'Members on the register that day may attend, vote and receive any dividend.',
    },
    choice('dividend', 'Dividend', ['no dividend this year', CASH_DIVIDEND]),
    {
      key: 'rate',
      label: 'Rate',
      kind: 'text',
      placeholder: '10% (Tk 1.00 per share of Tk 10 each)',
      show: paysDividend,
    },
  ],
  title: answers =>
    `Audited accounts for the year ended ${writtenDay(answers, 'yearEnd')}, and the Annual General Meeting`,
  note: answers =>
    `The audited financial statements of the Company for the year ended ${writtenDay(answers, 'yearEnd')}, with the auditor's report, and the draft Directors' Report will be placed before the meeting. The Board is asked to approve them and to call the Annual General Meeting.`,
  minute: answers =>
    `The audited financial statements of the Company for the year ended ${writtenDay(answers, 'yearEnd')}, with the auditor's report, and the draft Directors' Report were placed before the meeting.`,
  // Three resolutions in one item: approval and signing of the accounts, the Directors' Report
  // with the recommended dividend, and the calling of the AGM. The AGM's ordinal comes from the
  // book's next number and not from an answer.
  wording: (answers, view) => {
    const record = paperDate(answerText(answers, 'record'))
    // The record date is optional, so its clause carries its own leading comma and vanishes whole
    // when there is no date.
    const recordDate = record && `, the record date being ${record}`
    // The rate is read only when a cash dividend is chosen. A rate typed before the person
    // switched back to no dividend stays out of the paper.
    const dividend = paysDividend(answers)
      ? `a cash dividend of ${phrase(answers, 'rate', 'rate')}`
      : 'no dividend'
    return paragraphs(
      `${RESOLVED} the audited financial statements of the Company for the year ended ${writtenDay(answers, 'yearEnd')}, comprising the statement of financial position, the statement of profit or loss and other comprehensive income, the statement of changes in equity, the statement of cash flows and the notes, with the auditor's report, be and are hereby approved, and that the Managing Director and one other Director be authorised to sign them on behalf of the Board.`,
      `${FURTHER_RESOLVED} the Directors' Report be approved for presentation to the members and signed by the Chairman, and that the Board recommend ${dividend} for the year.`,
      `${FURTHER_RESOLVED} the ${ordinal(view.b.next.agm)} Annual General Meeting of the Company be held on ${writtenDay(answers, 'agmDate')} at ${phrase(answers, 'agmTime', 'time')} at the registered office${recordDate}, and that the Company Secretary${view.secretary ? '' : ' or the Managing Director'} issue notice of it to the members, the directors and the auditor.`,
    )
  },
  effects: () => ['Next: hold the AGM (Start › Annual General Meeting).'],
  // Gives one message at a time, the year before the AGM date.
  missing: (answers, _view, { date }) => {
    if (!answerText(answers, 'yearEnd')) return 'For which year?'
    const meeting = answerText(answers, 'agmDate')
    // isDay comes first so that days are counted only to a real date. With the board on 1 June, an
    // AGM on 22 June is 21 days off and is refused; 23 June is 22 days off and passes, with 2 to
    // 22 June as the 21 clear days.
    return isDay(meeting) && daysBetween(date, meeting) < CLEAR_NOTICE
      ? 'The AGM must be at least 21 clear days after the notice goes out. Pick a later date.'
      : ''
  },
}

/**
 * Has to be a function declaration: approveAccounts above hands it over as `show` while the module
 * loads, when a const defined down here could not be read yet.
 */
function paysDividend(answers: DecisionAnswers) {
  return answerText(answers, 'dividend') === CASH_DIVIDEND
}

/**
 * The members' counterpart of approveAccounts. It asks for the year again, as the two items share
 * no answers, so both must name the same year for the papers to agree.
 */
export const adoptAccounts: DecisionSpec = {
  key: 'gm-accounts',
  name: 'Adopt the accounts',
  desc: "The audited accounts and the directors' report. Schedule X and accounts to RJSC.",
  body: 'general',
  group: 'accounts',
  asks: [YEAR_END],
  agenda: answers =>
    `To receive, consider and adopt the audited financial statements of the Company for the year ended ${writtenDay(answers, 'yearEnd')}, together with the Directors' Report and the Auditor's Report thereon.`,
  title: answers => `Adoption of the audited accounts for the year ended ${writtenDay(answers, 'yearEnd')}`,
  note: answers =>
    `The members are asked to adopt the audited accounts for the year ended ${writtenDay(answers, 'yearEnd')}.`,
  minute: () =>
    "The audited financial statements, the Directors' Report and the Auditor's Report were laid before the meeting.",
  wording: answers =>
    `${RESOLVED} the audited financial statements of the Company for the year ended ${writtenDay(answers, 'yearEnd')}, with the Directors' Report and the Auditor's Report thereon, be and are hereby received, considered and adopted.`,
  filings: () => ['x', 'acc'],
  missing: answers => (answerText(answers, 'yearEnd') ? '' : 'For which year?'),
}

/**
 * The rate is free text and goes into the resolution in the person's own words, so it has to read
 * well after "a dividend of". The ceiling set by the board's recommendation is told in the hint.
 */
export const declareDividend: DecisionSpec = {
  key: 'gm-dividend',
  name: 'Declare a dividend',
  desc: 'No more than the board recommended (BSS-4).',
  body: 'general',
  group: 'accounts',
  asks: [
    {
      key: 'rate',
      label: 'Dividend',
      kind: 'text',
      placeholder: '10% cash (Tk 1.00 per share of Tk 10 each)',
      hint: 'The members may declare less than the board recommended, never more.',
    },
    { ...YEAR_END, label: 'For the year ended' },
    { key: 'record', label: 'Record date (set by the board)', kind: 'date' },
  ],
  agenda: answers =>
    `To declare a dividend for the year ended ${writtenDay(answers, 'yearEnd')}, as recommended by the Board.`,
  title: answers => `Declaration of dividend for the year ended ${writtenDay(answers, 'yearEnd')}`,
  note: answers =>
    `The members are asked to declare the dividend that the Board recommended for the year ended ${writtenDay(answers, 'yearEnd')}.`,
  minute: () => 'The meeting noted the dividend recommended by the Board in its report.',
  wording: answers =>
    `${RESOLVED} a dividend of ${phrase(answers, 'rate', 'rate')}, as recommended by the Board, be and is hereby declared for the year ended ${writtenDay(answers, 'yearEnd')}, payable to the members whose names stood in the Register of Members on ${writtenDay(answers, 'record')}, after deduction of tax at source as the law requires.`,
  // The record date is required here though optional when the board approves the accounts: the
  // resolution pays those on the register that day and has no wording without it.
  missing: answers => {
    if (!answerText(answers, 'rate')) return 'What dividend?'
    return answerText(answers, 'record') ? '' : 'The record date the board set.'
  },
}
