/*
 * Supplies ready-made questions that decisions put in their `asks`, along with the functions that
 * work out a default answer. A default is read from the book's view or the item's context, so it
 * follows the company and the meeting at hand.
 */
import { answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionQuestion } from '../decision'

export const EFFECTIVE_FIELD: DecisionQuestion = {
  key: 'effective',
  label: 'With effect from',
  kind: 'date',
  def: (_view, { date }) => date,
  hint: "The meeting's date unless you say otherwise.",
}

export const signerField = (label: string): DecisionQuestion => ({
  key: 'signerId',
  label,
  kind: 'director',
  def: usualSigner,
})

export const REASON_FIELD: DecisionQuestion = {
  key: 'reason',
  label: 'Why (for the explanatory statement)',
  kind: 'long',
  optional: true,
}

/** One of a few, beginning with the first. */
export const choice = (key: string, label: string, options: readonly string[]): DecisionQuestion => ({
  key,
  label,
  kind: 'select',
  options,
  // Has to agree with the fallback in `chosen`: both take the first option, so reordering the
  // options changes the default and the fallback together.
  def: () => options[0],
})

/** What was chosen; the first while it is none of them. */
export function chosen<Option extends string>(
  answers: DecisionAnswers,
  key: string,
  options: readonly Option[],
) {
  const answer = answerText(answers, key)
  // An option that was renamed or dropped since the answer was given also ends up at the first.
  return options.find(option => option === answer) ?? (options[0] as Option)
}

export const usualSigner = ({ signer }: BookView) => signer?.id

export const firstTwoDirectors = ({ directors }: BookView) => directors.slice(0, 2).map(({ id }) => id)
