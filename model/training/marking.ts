import { sumOf } from '../numbers'
import { type CourseBlock, HIGHEST_SCORE, isGateLine, rubricLineText } from './blocks'
import type { CourseRules } from './course'

type Question = Pick<CourseBlock, 'id' | 'data'>

/** Whether exactly the right answers were picked. */
export function isRight({ data: { options = [] } }: Question, picks: readonly string[] = []) {
  const right = options.flatMap(({ id = '', ok }) => (ok ? id : []))
  return right.length > 0 && right.length === picks.length && right.every(id => picks.includes(id))
}

interface TestMark {
  passed: boolean
  /** per cent of the points that were asked for */
  score: number
  wrong: string[]
  mustKnowMissed: number
}

/** Marks what was asked; what wasn't answered is wrong. */
export function markQuestions(
  questions: readonly Question[],
  picksOf: (question: string) => readonly string[] | undefined,
  passMark: number,
): TestMark {
  const pointsOf = ({ data }: Question) => Math.max(0, data.points ?? 1)
  const missed = questions.filter(question => !isRight(question, picksOf(question.id)))
  const all = sumOf(questions, pointsOf)
  // where nothing counts a point, each question counts the same
  const share = all ? 1 - sumOf(missed, pointsOf) / all : 1 - missed.length / Math.max(1, questions.length)
  const score = Math.round(100 * share)
  const mustKnowMissed = missed.filter(({ data }) => data.mustKnow).length
  return {
    passed: score >= passMark && !mustKnowMissed,
    score,
    wrong: missed.map(({ id }) => id),
    mustKnowMissed,
  }
}

export interface ScoredLine {
  name: string
  max: number
  isGate: boolean
  /** what each score means, the lowest first */
  levels: string[]
}

/** What reviewers score, each name once. */
export function scoredLines(blocks: readonly Question[]): ScoredLine[] {
  const lines = new Map<string, ScoredLine>()
  for (const { data } of blocks)
    for (const line of data.rubric ?? []) {
      const name = rubricLineText(line)
      if (name && !lines.has(name))
        lines.set(name, {
          ...{ name, max: data.max ?? HIGHEST_SCORE, isGate: isGateLine(line) },
          levels: (typeof line !== 'string' && line.levels) || data.levels || [],
        })
    }
  return [...lines.values()]
}

export type LineScores = Record<string, number>

/** What enough reviewers' scores of one try come to; nothing while more are needed. */
export function verdictOf(
  reviews: readonly LineScores[],
  lines: readonly ScoredLine[],
  { minReviewers = 1, passAvg = 3, eachReviewer = false, noBelow = 0 }: CourseRules,
) {
  if (reviews.length < minReviewers) return undefined
  const scoresOf = (review: LineScores) => lines.map(({ name }) => review[name] ?? 0)
  const averages = reviews.map(review => meanOf(scoresOf(review)))
  const isHighEnough = eachReviewer
    ? averages.every(average => average >= passAvg)
    : meanOf(reviews.flatMap(scoresOf)) >= passAvg
  const isAnyTooLow = reviews.some(review =>
    lines.some(({ name, max, isGate }) => (review[name] ?? 0) < (isGate ? max : noBelow)),
  )
  const most = sumOf(lines, ({ max }) => max) * reviews.length
  return {
    passed: (!lines.length || isHighEnough) && !isAnyTooLow,
    score: most ? Math.round((100 * sumOf(reviews.flatMap(scoresOf))) / most) : 100,
  }
}

/** Whether calls were passed in a row as often as is asked for; one that nobody has judged yet breaks the row. */
export const hasPassedInRow = (passed: readonly boolean[], times = 3) =>
  passed.some((_one, at) => at + 1 >= times && passed.slice(at + 1 - times, at + 1).every(Boolean))

const meanOf = (numbers: readonly number[]) => sumOf(numbers) / Math.max(1, numbers.length)
