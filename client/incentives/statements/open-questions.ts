/*
 * Adds up everybody's open questions: 2, 0 and 1 give 3.
 */
import type { IncentiveMonth } from '../../../model/incentives/statement'
import { sumOf } from '../../../model/numbers'

export const openQuestionsOf = ({ people }: IncentiveMonth) =>
  sumOf(people, ({ openQuestions }) => openQuestions)
