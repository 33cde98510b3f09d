import { groupBy } from '../../../model/group-by'
import type { JobScores, QuestionFigures, StepFigures } from '../../../model/hiring/analytics'
import type { StepBlock } from '../../../model/hiring/steps'
import type { Applicant } from './applicants'
import { shareOf } from './shares'

/** How each test of each job went, as it was worded last. */
export function stepFigures(applicants: Applicant[]): StepFigures[] {
  const tests = new Map<string, Omit<StepFigures, 'completion' | 'passRate'>>()
  for (const { job, steps, reached, submittedAt, failed } of applicants)
    for (const { id, t } of steps) {
      const place = reached.indexOf(id)
      if (place < 0) continue
      const key = `${job} ${id}`
      const step = tests.get(key) ?? {
        ...{ jobId: job, stepId: id, started: 0, completed: 0, passed: 0, unmarked: 0 },
        t,
      }
      tests.set(key, step)
      step.t = t
      step.started++
      // whoever went on to another step had finished this one
      if (!submittedAt && place === reached.length - 1) continue
      step.completed++
      if (!submittedAt) step.unmarked++
      else if (!failed.some(test => test.id === id)) step.passed++
    }
  return [...tests.values()].map(step => ({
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
  applicants: Pick<Applicant, 'id' | 'job' | 'steps' | 'marks' | 'autoScore'>[],
  secondsOf: (application: string) => Record<string, number> | undefined,
): QuestionFigures[] {
  const questions = new Map<string, { job: string; step: string; block: StepBlock; answers: Answers }>()
  // those who were asked the same things have the same list of steps
  for (const [steps, some] of groupBy(applicants, one => one.steps)) {
    const job = some[0]?.job ?? ''
    const times = some.map(({ id }) => secondsOf(id))
    for (const { id: step, blocks } of steps)
      for (const block of blocks) {
        const key = `${job} ${block.id}`
        const answers = questions.get(key)?.answers ?? new Answers()
        for (const [at, { marks, autoScore }] of some.entries()) {
          const mark = marks[block.id]
          if (mark === undefined || autoScore === null) continue
          const seconds = times[at]
          // left out, as the time was over
          if (seconds && !(block.id in seconds)) continue
          answers.add(autoScore, mark === 1, seconds?.[block.id])
        }
        if (answers.count) questions.set(key, { job, step, block, answers })
      }
  }
  return [...questions.values()].map(({ job, step, block, answers }) => {
    const { count, right, timed, seconds } = answers
    const pctRight = shareOf(right, count)
    return {
      ...{ blockId: block.id, jobId: job, stepId: step, q: block.q || block.text || '', n: count },
      ...{ pctRight, discrimination: answers.discrimination() },
      avgSeconds: timed ? Math.round(seconds / timed) : null,
      flag: count < ENOUGH ? undefined : flagOf(pctRight ?? 0),
    }
  })
}

const flagOf = (pctRight: number) => (pctRight > EASY ? 'easy' : pctRight < HARD ? 'hard' : undefined)

/** Strong and weak applicants are the best and the last of this share. */
const OUTER = 0.27

/** Those to one question, counted by the score of the whole application: there may be tens of thousands. */
export class Answers {
  count = 0
  right = 0
  timed = 0
  seconds = 0
  private readonly byScore = Array.from({ length: 101 }, () => ({ count: 0, right: 0 }))

  add(score: number, isRight: boolean, seconds = 0) {
    const alike = this.byScore[score]
    this.count++
    if (alike) alike.count++
    if (isRight) {
      this.right++
      if (alike) alike.right++
    }
    if (seconds) this.timed++
    this.seconds += seconds
  }

  /**
   * How many more of the strong applicants than of the weak ones got it right, from -1 to 1. Whoever has the same score
   * as the last of a group belongs to it too, so that no order decides; nothing where that makes them the same people.
   */
  discrimination() {
    const scores = [...this.byScore.entries()].filter(([, { count }]) => count)
    const [weak, strong] = [this.outermost(scores), this.outermost(scores.toReversed())]
    return strong.last > weak.last ? Math.round((strong.right - weak.right) * 100) / 100 : null
  }

  private outermost(scores: [score: number, { count: number; right: number }][]) {
    const size = Math.max(1, Math.round(this.count * OUTER))
    let [count, right, last] = [0, 0, 0]
    for (const [score, some] of scores) {
      if (count >= size) break
      count += some.count
      right += some.right
      last = score
    }
    return { right: right / count, last }
  }
}

const BUCKET = 10
/** More dots than that hide one another. */
const MOST_PAIRS = 400

/** How the scores of each job spread, and how they compare with what reviewers said, as far as the viewer may know that. */
export const jobScores = (
  applicants: Pick<Applicant, 'id' | 'job' | 'autoScore' | 'reviewScore' | 'submittedAt'>[],
  showsReviews: (application: string) => boolean,
  jobOf: (id: string) => { title: string; passMark: number | null },
): JobScores[] =>
  [...groupBy(applicants, ({ job }) => job)]
    .sort(([, one], [, other]) => other.length - one.length)
    .flatMap(([jobId, some]) => {
      const scored = some.filter(({ autoScore }) => autoScore !== null)
      if (!scored.length) return []
      const buckets = Array.from({ length: 100 / BUCKET }, (_, at) => ({
        ...{ from: at * BUCKET, to: (at + 1) * BUCKET, n: 0 },
      }))
      for (const { autoScore } of scored) {
        const bucket = buckets[Math.min(buckets.length - 1, Math.floor((autoScore ?? 0) / BUCKET))]
        if (bucket) bucket.n++
      }
      const pairs = scored
        .filter(({ id, reviewScore }) => reviewScore !== null && showsReviews(id))
        .sort((one, other) => (one.submittedAt < other.submittedAt ? 1 : -1))
        .slice(0, MOST_PAIRS)
        .map(({ id, autoScore, reviewScore }) => ({ id, auto: autoScore ?? 0, review: reviewScore ?? 0 }))
      return { jobId, ...jobOf(jobId), buckets, pairs }
    })
