import { groupBy } from '../../../model/group-by'
import type { JobScores, QuestionFigures, StepFigures } from '../../../model/hiring/analytics'
import type { Applicant } from './applicants'
import { shareOf } from './shares'

export function countSteps(applicants: Applicant[]) {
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
  return tests
}

/** How each test of each job went, as it was worded last. */
export const stepFigures = (counts: ReturnType<typeof countSteps>): StepFigures[] =>
  [...counts.values()].map(step => ({
    ...step,
    completion: shareOf(step.completed, step.started),
    passRate: shareOf(step.passed, step.completed - step.unmarked),
  }))

/** Of fewer answers nobody can tell whether a question is too easy. */
const ENOUGH = 5
const EASY = 90
const HARD = 25

export function countQuestions(
  applicants: Pick<Applicant, 'id' | 'job' | 'steps' | 'marks' | 'autoScore'>[],
  secondsOf: (application: string) => Record<string, number> | undefined,
) {
  const questions = new Map<string, Question>()
  // those who were asked the same things have the same list of steps
  for (const [steps, some] of groupBy(applicants, one => one.steps)) {
    const job = some[0]?.job ?? ''
    const times = some.map(({ id }) => secondsOf(id))
    for (const { id: step, blocks } of steps)
      for (const block of blocks) {
        const key = `${job} ${block.id}`
        const answers = new Answers(questions.get(key)?.counts)
        for (const [at, { marks, autoScore }] of some.entries()) {
          const mark = marks[block.id]
          if (mark === undefined || autoScore === null) continue
          const seconds = times[at]
          // left out, as the time was over
          if (seconds && !(block.id in seconds)) continue
          answers.add(autoScore, mark === 1, seconds?.[block.id])
        }
        const { counts } = answers
        if (counts.all)
          questions.set(key, { job, step, block: block.id, q: block.q || block.text || '', counts })
      }
  }
  return questions
}

interface Question {
  job: string
  step: string
  block: string
  /** as it was worded last */
  q: string
  counts: Answers['counts']
}

/** How each question that the service marks tells applicants apart. */
export const questionFigures = (questions: ReturnType<typeof countQuestions>): QuestionFigures[] =>
  [...questions.values()].map(({ job, step, block, q, counts }) => {
    const { all, right, timed, seconds } = counts
    const pctRight = shareOf(right, all)
    return {
      ...{ blockId: block, jobId: job, stepId: step, q, n: all },
      ...{ pctRight, discrimination: new Answers(counts).discrimination() },
      avgSeconds: timed ? Math.round(seconds / timed) : null,
      flag: all < ENOUGH ? undefined : flagOf(pctRight ?? 0),
    }
  })

const flagOf = (pctRight: number) => (pctRight > EASY ? 'easy' : pctRight < HARD ? 'hard' : undefined)

/** Strong and weak applicants are the best and the last of this share. */
const OUTER = 0.27

const SCORES = 101

/** Those to one question, counted by the score of the whole application: there may be tens of thousands. */
export class Answers {
  constructor(
    readonly counts = {
      ...{ all: 0, right: 0, timed: 0, seconds: 0 },
      allByScore: new Uint32Array(SCORES),
      rightByScore: new Uint32Array(SCORES),
    },
  ) {}

  add(score: number, isRight: boolean, seconds = 0) {
    const { counts } = this
    counts.all++
    counts.allByScore[score] = (counts.allByScore[score] ?? 0) + 1
    if (isRight) {
      counts.right++
      counts.rightByScore[score] = (counts.rightByScore[score] ?? 0) + 1
    }
    if (seconds) counts.timed++
    counts.seconds += seconds
  }

  /**
   * How many more of the strong applicants than of the weak ones got it right, from -1 to 1. Whoever has the same score
   * as the last of a group belongs to it too, so that no order decides; nothing where that makes them the same people.
   */
  discrimination() {
    const { allByScore, rightByScore } = this.counts
    const scores = [...allByScore].flatMap((count, score) =>
      count ? { score, count, right: rightByScore[score] ?? 0 } : [],
    )
    const [weak, strong] = [this.outermost(scores), this.outermost(scores.toReversed())]
    return strong.last > weak.last ? Math.round((strong.right - weak.right) * 100) / 100 : null
  }

  private outermost(scores: { score: number; count: number; right: number }[]) {
    const size = Math.max(1, Math.round(this.counts.all * OUTER))
    let [count, right, last] = [0, 0, 0]
    for (const { score, ...some } of scores) {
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

type Scored = Pick<Applicant, 'id' | 'job' | 'autoScore' | 'submittedAt'>

export const countScores = (applicants: Scored[]) =>
  new Map(
    [...groupBy(applicants, ({ job }) => job)].map(([job, some]) => {
      const buckets = new Uint32Array(100 / BUCKET)
      for (const { autoScore } of some) {
        if (autoScore === null) continue
        const bucket = Math.min(buckets.length - 1, Math.floor(autoScore / BUCKET))
        buckets[bucket] = (buckets[bucket] ?? 0) + 1
      }
      return [job, { applicants: some.length, buckets }]
    }),
  )

/** Those with a score from the service and one from reviewers, by job. */
export const pairsOf = (
  applicants: (Scored & Pick<Applicant, 'reviewScore'>)[],
  showsReviews: (application: string) => boolean,
) =>
  new Map(
    [
      ...groupBy(
        applicants.flatMap(({ id, job, autoScore: auto, reviewScore: review, submittedAt }) =>
          auto !== null && review !== null && showsReviews(id) ? { id, job, auto, review, submittedAt } : [],
        ),
        ({ job }) => job,
      ),
    ].map(([job, pairs]) => [job, newestOf(pairs)]),
  )

const newestOf = <Sent extends { submittedAt: string }>(pairs: Sent[]) =>
  pairs.toSorted((one, other) => (one.submittedAt < other.submittedAt ? 1 : -1)).slice(0, MOST_PAIRS)

/** How the scores of each job spread, and how they compare with what reviewers said, as far as the viewer may know that. */
export const jobScores = (
  counts: ReturnType<typeof countScores>,
  pairs: ReturnType<typeof pairsOf>,
  jobOf: (id: string) => { title: string; passMark: number | null },
): JobScores[] =>
  [...counts]
    .filter(([, { buckets }]) => buckets.some(Boolean))
    .sort(([, one], [, other]) => other.applicants - one.applicants)
    .map(([jobId, { buckets }]) => ({
      ...{ jobId, ...jobOf(jobId) },
      buckets: [...buckets].map((n, at) => ({ from: at * BUCKET, to: (at + 1) * BUCKET, n })),
      pairs: newestOf(pairs.get(jobId) ?? []).map(({ id, auto, review }) => ({ id, auto, review })),
    }))
