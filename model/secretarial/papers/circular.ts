/*
 * Composes the paper that goes to the directors for a resolution without a meeting: dates,
 * instructions, the resolutions with their background, and a table for the answers. The title is a
 * function of its own because the document set and Form XII name the circulation by it too, and
 * the names have to match.
 */
import { addDays } from '../../dates'
import { pluralWord } from '../../words'
import { paragraphs, tableOf } from '../decisions/wording'
import type { PaperContext } from '../event-paper'
import { escapePaper } from '../paper-text'
import { paperName } from '../people-phrases'
import { paperDate } from '../phrases'
import { countWord, itemContext, paperHead } from './meeting'

/**
 * Takes the year from the first four characters, so the date has to begin with it: number 3 on
 * 2025-02-10 gives "No. 3/2025".
 */
export const circularTitle = ({ no, date }: Pick<PaperContext, 'no' | 'date'>) =>
  `Resolution by Circulation No. ${no}/${date.slice(0, 4)}`

/** Goes round among the directors, who answer in writing. */
export function circularText(context: PaperContext) {
  const { C, m, date, items } = context
  const sent = m.noticeDate || date
  // Counted from the day of sending and not from the event's own date, unless no notice date is
  // set. Sent on 2025-03-01 with no return date, it is due back on 2025-03-08.
  const back = paperDate(m.returnBy || addDays(sent, 7))
  const isOne = items.length === 1
  const resolutions = pluralWord(items.length, 'resolution')
  // Resolutions are numbered from 1 in list order, whatever number they have elsewhere. The table
  // has a row for each director, with two empty cells to be filled in on paper.
  return paragraphs(
    paperHead(circularTitle(context)),
    `**To:** All Directors of ${escapePaper(C.legal)}`,
    `**Date of circulation:** ${paperDate(sent)}  \u00a0**Please return by:** ${back}`,
    `With the approval of the Chairman, the ${resolutions} below ${isOne ? 'is' : 'are'} circulated to the directors for approval by circulation, as the Articles of Association permit. Please mark your assent or dissent against ${isOne ? 'the resolution' : 'each resolution'}, sign and date below, and return this paper by ${back}. A signed scan sent by email is accepted. A director who is interested in a matter is to say so and does not vote on it.`,
    `${isOne ? 'The resolution' : 'Each resolution'} is passed when assented to in writing by not less than ${countWord(C.signatureQuorum)} directors entitled to vote. It will be noted with its full text at the next meeting of the Board (BSS-6), and lapses if it is not passed by the return date.`,
    ...items.flatMap(({ title, spec, answers, wording }, index) => [
      `## ${index + 1}. ${escapePaper(title)}`,
      `*Background:* ${spec.note(answers, C, itemContext(context, index))}`,
      wording,
    ]),
    "## Directors' responses",
    tableOf(
      ['Director', 'Assent or dissent', 'Interested?'],
      C.directors.map(({ id }) => [paperName(C, id), '', '']),
    ),
  )
}
