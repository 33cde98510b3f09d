import { pluralWord } from '../../words'
import { answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { ItemContext } from '../decision'
import { resolutionName } from '../earlier-resolution'
import { escapePaper } from '../paper-text'
import { formatTk, groupIN, onOneLine, ordinal, paperDate, trimEndPunct } from '../phrases'

/** What isn't answered yet stands in brackets: "[Bank]". */
const orMissing = (text: string, missing: string) => text || (missing && `[${missing}]`)

/** An answer on one line of paper text. */
export const written = (answers: DecisionAnswers, key: string, missing = '') =>
  orMissing(escapePaper(onOneLine(answerText(answers, key))), missing)

/** The same for one that runs on inside a sentence. */
export const phrase = (answers: DecisionAnswers, key: string, missing = '') =>
  orMissing(escapePaper(trimEndPunct(onOneLine(answerText(answers, key)))), missing)

/** A day that nothing stands in for. */
export const writtenDay = (answers: DecisionAnswers, key: string) =>
  orMissing(paperDate(answerText(answers, key)), 'date')

/** Blocks with blank lines between them; what is empty isn't there. */
export const paragraphs = (...blocks: string[]) => blocks.filter(Boolean).join('\n\n')

export const tableOf = (head: string[], rows: string[][]) =>
  [head, head.map(() => '---'), ...rows].map(cells => `| ${cells.join(' | ')} |`).join('\n')

/** "1,000 ordinary shares" */
export const shareCount = (view: BookView, count: number) =>
  `${groupIN(count)} ${shareClass(view)} ${pluralWord(count, 'share')}`

export const shareClass = ({ s }: BookView) => (s.cls || 'ordinary').toLowerCase()

/** " of Tk 10 each", as far as the book knows it */
export const ofNominal = ({ s }: BookView) => (s.nominal ? ` of ${formatTk(s.nominal)} each` : '')

/** In letters: "The Board of Directors, at its 5th meeting held on 3 March 2026," */
export const theBoard = (context: ItemContext) =>
  context.kind === 'circular'
    ? `The Board of Directors, by ${resolutionName(context)},`
    : `The Board of Directors, at its ${ordinal(context.no)} meeting held on ${paperDate(context.date)},`

/** Whom a decision is about. */
export const holder = (answers: DecisionAnswers) => answerText(answers, 'holderId')

/** Their name, or what stands for it in plain texts until somebody is picked. */
export const holderOr = (view: BookView, answers: DecisionAnswers, nobody: string) =>
  view.name(holder(answers)) || nobody
