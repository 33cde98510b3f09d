/*
 * Ranks questions by a number, lowest first, and words how well each one separates applicants. The
 * sort leaves the given array as it is, and questions with equal ranks keep their order.
 */
import type { QuestionFigures } from '../../../model/hiring/analytics'

export const QUESTION_ORDERS = {
  flag: 'Problems first',
  right: 'Hardest first',
  disc: 'Weakest first',
}
export type QuestionOrder = keyof typeof QUESTION_ORDERS

/** What can't be told comes last. */
const LAST = 1000
const telling = ({ discrimination }: QuestionFigures) => discrimination ?? LAST
const RANKS: Record<QuestionOrder, (question: QuestionFigures) => number> = {
  // The offset of 2000 puts flagged questions first even when their discrimination is null: 1000 -
  // 2000 = -1000, still ahead of an unflagged 0.1.
  flag: question => telling(question) - (question.flag ? 2 * LAST : 0),
  right: ({ pctRight }) => pctRight ?? LAST,
  disc: telling,
}

export const sortQuestions = (questions: QuestionFigures[], order: QuestionOrder) =>
  questions.toSorted((one, other) => RANKS[order](one) - RANKS[order](other))

const GOOD = 0.3
const POOR = 0.2
const ENOUGH = 5

/** How well a question tells strong applicants from weak ones. */
export function tellingTone({ discrimination }: QuestionFigures) {
  if (discrimination === null) return ''
  if (discrimination >= GOOD) return 'text-good'
  return discrimination >= POOR ? 'text-muted' : 'text-bad'
}

/** What to do about it. */
export function questionBadge({ flag, discrimination, n }: QuestionFigures) {
  if (flag) return { tone: 'warn', text: flag === 'easy' ? 'Too easy' : 'Too hard' } as const
  // A null discrimination counts as 1 here, so an unknown value asks for no rewrite.
  if ((discrimination ?? 1) < POOR && n >= ENOUGH) return { tone: 'bad', text: 'Rewrite' } as const
  return undefined
}
