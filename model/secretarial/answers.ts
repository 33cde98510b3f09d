import { isDay } from '../dates'
import type { AllotmentLine, DecisionAnswers } from './book'
import type { BookView } from './book-view'
import type { DecisionQuestion, DecisionSpec, ItemContext } from './decision'
import { paperDate } from './phrases'

export const answerText = (answers: DecisionAnswers, key: string) => {
  const answer = answers[key]
  return typeof answer === 'string' ? answer.trim() : ''
}

export const answerList = (answers: DecisionAnswers, key: string) => {
  const answer = answers[key]
  return Array.isArray(answer)
    ? answer.filter((one): one is string => typeof one === 'string' && one !== '')
    : []
}

/** As papers write it; the decision's own day where nothing was answered. */
export const answerDate = (answers: DecisionAnswers, key: string, date: string) =>
  paperDate(answerText(answers, key) || date)

/** From when a decision counts: its own day, unless a later one was answered. */
export function effectiveDay({ answers, date }: { answers: DecisionAnswers; date: string }) {
  const effective = answerText(answers, 'effective')
  return isDay(effective) ? effective : date
}

/** An amount or a count; nothing is 0. */
export const answerNumber = (answers: DecisionAnswers, key: string) =>
  Number(answerText(answers, key).replaceAll(/[^\d.]/g, '')) || 0

/** Who gets how many shares, and what each pays for one where that was typed. */
export const allotmentLines = ({ lines }: DecisionAnswers) =>
  (Array.isArray(lines) ? (lines as AllotmentLine[]) : [])
    .map(({ holderId, shares, price }) => ({
      holderId,
      shares: Math.round(Number(shares) || 0),
      paid: price ? Number(price) : undefined,
    }))
    .filter(line => line.holderId && line.shares > 0)

/** Everybody in the book whom the answers name. */
export const peopleIn = ({ asks }: { asks: DecisionQuestion[] }, answers: DecisionAnswers) =>
  asks
    .filter(({ show }) => show?.(answers) !== false)
    .flatMap(({ key, kind }) => {
      if (kind === 'lines') return allotmentLines(answers).map(({ holderId }) => holderId)
      if (kind === 'people' || kind === 'directors') return answerList(answers, key)
      return kind === 'person' || kind === 'director' || kind === 'member' ? answerText(answers, key) : []
    })
    .filter(Boolean)

/** What was agreed for newly allotted shares is still to come. */
export const isMoneyDue = (answers: DecisionAnswers) => answerText(answers, 'money') === 'due'

export const transferAnswers = (answers: DecisionAnswers) => ({
  fromId: answerText(answers, 'fromId'),
  toId: answerText(answers, 'toId'),
  shares: Math.round(answerNumber(answers, 'shares')),
  consideration: answerNumber(answers, 'consideration'),
  deedDate: answerText(answers, 'deedDate'),
})

/** Whether it can't pass by circulation. */
export const needsMeeting = ({ meetingOnly }: DecisionSpec, answers: DecisionAnswers, view: BookView) =>
  typeof meetingOnly === 'function' ? meetingOnly(answers, view) : Boolean(meetingOnly)

/** The answers with what the book knows already; those that were given win. */
export function askDefaults(
  { asks }: { asks: DecisionQuestion[] },
  answers: DecisionAnswers,
  view: BookView,
  context: ItemContext,
) {
  const known = asks
    .filter(({ key, def }) => def && answers[key] === undefined)
    .map(({ key, def }) => [key, def?.(view, context)] as const)
    .filter(([, value]) => value?.length)
  return { ...Object.fromEntries(known), ...answers } as DecisionAnswers
}
