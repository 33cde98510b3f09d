import { answerNumber, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionQuestion } from '../decision'
import { written } from '../decisions/wording'
import { escapedLines, escapePaper } from '../paper-text'
import { amountInWords, formatTk, paperDate } from '../phrases'

export const ADDRESS_FIELD: DecisionQuestion = {
  key: 'toAddress',
  label: 'Address',
  kind: 'long',
  optional: true,
}

/** Whoever was typed, with their address. */
export const addressee = (answers: DecisionAnswers, missing = 'addressee') => [
  written(answers, 'toName', missing),
  ...escapedLines(answerText(answers, 'toAddress')),
]

/** An answer in a subject, which is plain text. */
export const plain = (answers: DecisionAnswers, key: string, missing: string) =>
  answerText(answers, key) || `[${missing}]`

export const dayOf = (answers: DecisionAnswers, key: string) => paperDate(answerText(answers, key))

export const taka = (answers: DecisionAnswers) =>
  answerText(answers, 'amount') ? formatTk(answerNumber(answers, 'amount')) : '[amount]'

/** "Tk 50,000 (Taka Fifty Thousand only)" */
export const takaWithWords = (answers: DecisionAnswers) =>
  answerText(answers, 'amount')
    ? `${taka(answers)} (${amountInWords(answerNumber(answers, 'amount'))})`
    : taka(answers)

export const checkAmount = (answers: DecisionAnswers) =>
  answerText(answers, 'amount') && !answerNumber(answers, 'amount') ? 'Give an amount above 0.' : ''

/** "RJSC registration no. C-123456, e-TIN 1234, BIN 5678", as far as the book knows them */
export const registrationLine = ({ co }: BookView) =>
  [co.reg && `RJSC registration no. ${co.reg}`, co.tin && `e-TIN ${co.tin}`, co.bin && `BIN ${co.bin}`]
    .filter(Boolean)
    .map(escapePaper)
    .join(', ')

/** The company as an authority finds it. */
export function registeredName(view: BookView) {
  const numbers = registrationLine(view)
  return `${escapePaper(view.legal)}${numbers && ` (${numbers})`}`
}
