/*
 * Two notices to people within the company: an offer of new shares to one member, and a free text
 * to a whole audience. The offer's number of shares comes from `proRataShares` both in the text
 * and in `checkOffer`, so what is checked is what the letter says. The free notice has no check;
 * its audience and title have fallbacks, so that it reads whole even when they are cleared.
 */
import { addDays, daysBetween } from '../../dates'
import { pluralWord } from '../../words'
import { answerNumber, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import { holder, ofNominal, paragraphs, shareClass } from '../decisions/wording'
import { escapedLines, escapePaper, escapePaperLines } from '../paper-text'
import { COMPANIES_ACT, formatTk, groupIN } from '../phrases'
import { dayOf } from './letter-phrases'
import type { LetterSpec } from './official-letter'
import { BY_ORDER } from './public-notices'

const AUDIENCES = ['All directors', 'All shareholders', 'All directors and shareholders']
/**
 * Has to be one of `AUDIENCES`, since it is the default of that select.
 */
const USUAL_AUDIENCE = 'All shareholders'

/** Sent as letters to those who are in the company. */
export const MEMBER_NOTICES: LetterSpec[] = [
  {
    key: 'notice-rights',
    name: 'Offer of new shares to members',
    desc: 's.155: in proportion, at least 15 days to accept.',
    group: 'notices',
    kind: 'official-notice',
    asks: [
      { key: 'holderId', label: 'To member', kind: 'member' },
      { key: 'total', label: 'New shares in all', kind: 'number' },
      { key: 'by', label: 'Accept by', kind: 'date', def: (_view, { date }) => addDays(date, 16) },
    ],
    to: (answers, view) => {
      const member = view.byId.get(holder(answers))
      // While no member is found the first line is "[member]", which `openAddress` recognises as
      // an open line and so stops the letter.
      return [escapePaper(member?.name) || '[member]', ...escapedLines(member?.address ?? '')]
    },
    subject: () => 'Offer of new shares',
    body: (answers, view) => {
      // For 37 new shares and a holding of 4,000 out of 10,000, the member is offered 14.
      const offered = proRataShares(answers, view)
      return paragraphs(
        `The Board of Directors proposes to issue ${groupIN(answerNumber(answers, 'total'))} new ${shareClass(view)} shares${ofNominal(view)}. Under section 155 of ${COMPANIES_ACT} they are first offered to the existing members in proportion to their holdings.`,
        `You hold ${groupIN(view.holding(holder(answers)))} of the ${groupIN(view.issued)} shares issued, so you are offered **${groupIN(offered)} ${pluralWord(offered, 'share')}** at ${formatTk(view.s.nominal)} each, payable in full on acceptance. To accept, please sign below and return this letter with the money by ${dayOf(answers, 'by')}. Without your acceptance by then, the offer will be taken as declined and the Board may offer the shares to others.`,
        'I accept the offer of ______ shares.  Signature: ____________________  Date: __________',
      )
    },
    review:
      'Section 155(2) appears to let the board offer shares to others; ask your adviser whether this offer is needed.',
    clock: 'At least 15 days to accept (s.155).',
    check: checkOffer,
  },
  {
    key: 'notice-general',
    name: 'Notice to directors or shareholders',
    desc: 'Anything the company must tell them in writing.',
    group: 'notices',
    kind: 'official-notice',
    asks: [
      {
        key: 'audience',
        label: 'To',
        kind: 'select',
        options: AUDIENCES,
        def: () => USUAL_AUDIENCE,
      },
      { key: 'title', label: 'About', kind: 'text' },
      { key: 'text', label: 'The notice', kind: 'long' },
    ],
    to: (answers, { legal }) => [
      `${escapePaper(answerText(answers, 'audience')) || USUAL_AUDIENCE} of ${escapePaper(legal)}`,
    ],
    subject: answers => answerText(answers, 'title') || 'Notice',
    // The typed text is escaped but keeps its line breaks, so its paragraphs survive and its
    // characters don't turn into markup.
    body: answers => paragraphs(escapePaperLines(answerText(answers, 'text')), BY_ORDER),
  },
]

/**
 * The order matters: with no shares issued, each member would seem to hold none, so that is told
 * first. An unanswered member, date or total passes, as `missing` already lists it. Counting from
 * 2026-12-24, 2027-01-07 is 14 days away and refused, while 2027-01-08 is 15 and passes. A total
 * of 2 for a holding of 4,000 in 10,000 gives 0.8, which is no whole share.
 */
function checkOffer(answers: DecisionAnswers, view: BookView, today: string) {
  const member = holder(answers)
  const by = answerText(answers, 'by')
  if (!view.issued) return 'Record the shareholders first.'
  if (member && !view.holding(member)) return `${view.name(member)} holds no shares.`
  if (by && daysBetween(today, by) < 15) return 'Give at least 15 days to accept (s.155).'
  return member && answerText(answers, 'total') && !proRataShares(answers, view)
    ? `That leaves no whole share for ${view.name(member)}.`
    : ''
}

/**
 * Rounded down, so the offers may add up to less than the total: 3 new shares between two equal
 * holders give 1 each and leave 1. With nothing issued the result is 0 instead of a division by
 * zero. `holding` is taken off the view and called alone, so it must not depend on `this`.
 */
const proRataShares = (answers: DecisionAnswers, { issued, holding }: BookView) =>
  issued && Math.floor((answerNumber(answers, 'total') * holding(holder(answers))) / issued)
