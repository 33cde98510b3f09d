import { groupBy } from '../../../model/group-by'
import type { JobScores, QuestionFigures, StepFigures } from '../../../model/hiring/analytics'
import type { StepBlock } from '../../../model/hiring/steps'
import { sumOf } from '../../../model/numbers'
import type { Applicant } from './applicants'
import { shareOf } from './shares'

/** How each test of each job went, as it was worded last. */
export function stepFigures(applicants: Applicant[]): StepFigures[] {
  const steps = new Map<string, Omit<StepFigures, 'completion' | 'passRate'>>()
  for (const { job, tests, reached, submittedAt, failed } of applicants)
    for (const { id, t } of tests) {
      const place = reached.indexOf(id)
      if (place < 0) continue
      const key = `${job} ${id}`
      const step = steps.get(key) ?? {
        ...{ jobId: job, stepId: id, started: 0, completed: 0, passed: 0, unmarked: 0 },
        t,
      }
      steps.set(key, step)
      step.t = t
      step.started++
      // whoever went on to another step had finished this one
      if (!submittedAt && place === reached.length - 1) continue
      step.completed++
      if (!submittedAt) step.unmarked++
      else if (!failed.includes(id)) step.passed++
    }
  return [...steps.values()].map(step => ({
    ...step,
    completion: shareOf(step.completed, step.started),
    passRate: shareOf(step.passed, step.completed - step.unmarked),
  }))
}

/** Of fewer answers nobody can tell whether a question is too easy. */
const ENOUGH = 5
const EASY = 90
const HARD = 25

/** How each question that the service marks tells applicants apart. */
export function questionFigures(
  applicants: Pick<Applicant, 'id' | 'job' | 'tests' | 'marks' | 'autoScore'>[],
  secondsOf: (application: string) => Record<string, number> | undefined,
): QuestionFigures[] {
  const questions = new Map<string, { step: string; block: StepBlock; job: string; answers: Answer[] }>()
  for (const { id, job, tests, marks, autoScore } of applicants) {
    if (autoScore === null) continue
    const seconds = secondsOf(id)
    for (const { id: step, blocks } of tests)
      for (const block of blocks) {
        const mark = marks[block.id]
        // left out, as the time was over
        const isSkipped = seconds && !(block.id in seconds)
        if (mark === undefined || isSkipped) continue
        const key = `${job} ${block.id}`
        const question = questions.get(key) ?? { step, block, job, answers: [] }
        questions.set(key, question)
        question.block = block
        question.answers.push({ isRight: mark === 1, autoScore, seconds: seconds?.[block.id] })
      }
  }
  return [...questions.values()].map(({ step, block, job, answers }) => {
    const pctRight = shareOf(answers.filter(({ isRight }) => isRight).length, answers.length)
    const times = answers.flatMap(({ seconds }) => seconds || [])
    return {
      ...{ blockId: block.id, jobId: job, stepId: step, q: block.q || block.text || '', n: answers.length },
      pctRight,
      discrimination: discriminationOf(answers),
      avgSeconds: times.length ? Math.round(sumOf(times) / times.length) : null,
      flag: answers.length < ENOUGH ? undefined : flagOf(pctRight ?? 0),
    }
  })
}

interface Answer {
  isRight: boolean
  /** of the whole application */
  autoScore: number
  seconds: number | undefined
}

const flagOf = (pctRight: number) => (pctRight > EASY ? 'easy' : pctRight < HARD ? 'hard' : undefined)

/** Strong and weak applicants are the best and the last of this share. */
const OUTER = 0.27

/**
 * How many more of the strong applicants than of the weak ones got it right, from -1 to 1. Whoever has the same score as
 * the last of a group belongs to it too, so that no order decides; nothing where that makes them the same people.
 */
export function discriminationOf(answers: Pick<Answer, 'isRight' | 'autoScore'>[]) {
  const scores = answers.map(({ autoScore }) => autoScore).sort((one, other) => one - other)
  const size = Math.max(1, Math.round(scores.length * OUTER))
  const [low = 0, high = 0] = [scores[size - 1], scores.at(-size)]
  if (high <= low) return null
  const rightAmong = (some: typeof answers) => some.filter(({ isRight }) => isRight).length / some.length
  const strong = rightAmong(answers.filter(({ autoScore }) => autoScore >= high))
  const weak = rightAmong(answers.filter(({ autoScore }) => autoScore <= low))
  return Math.round((strong - weak) * 100) / 100
}

const BUCKET = 10
/** More dots than that hide one another. */
const MOST_PAIRS = 1000

/** How the scores of each job spread, and how they compare with what reviewers said, as far as the viewer may know that. */
export const jobScores = (
  applicants: Pick<Applicant, 'id' | 'job' | 'autoScore' | 'reviewScore' | 'submittedAt'>[],
  showsReviews: (application: string) => boolean,
  jobOf: (id: string) => { title: string; passMark: number | null },
): JobScores[] =>
  [...groupBy(applicants, ({ job }) => job)].flatMap(([jobId, some]) => {
    const scored = some.flatMap(({ autoScore, ...one }) => (autoScore === null ? [] : { ...one, autoScore }))
    if (!scored.length) return []
    const buckets = Array.from({ length: 100 / BUCKET }, (_, at) => ({
      ...{ from: at * BUCKET, to: (at + 1) * BUCKET, n: 0 },
    }))
    for (const { autoScore } of scored) {
      const bucket = buckets[Math.min(buckets.length - 1, Math.floor(autoScore / BUCKET))]
      if (bucket) bucket.n++
    }
    const pairs = scored
      .flatMap(({ id, autoScore: auto, reviewScore: review, submittedAt }) =>
        review === null || !showsReviews(id) ? [] : { id, auto, review, submittedAt },
      )
      .sort((one, other) => (one.submittedAt < other.submittedAt ? 1 : -1))
      .slice(0, MOST_PAIRS)
      .map(({ submittedAt: _, ...pair }) => pair)
    return { jobId, ...jobOf(jobId), buckets, pairs }
  })
