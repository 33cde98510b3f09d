/*
 * Counts how hires turned out, grouped by source, by band of auto score, by band in each test, and
 * by the reviewers who said yes. Every grouping ends in `lastingOf`, so the counts mean the same
 * in all of them. One hire can appear under several tests and reviewers, so those groups don't add
 * up to the number of hires.
 */
import { groupBy } from '../../../model/group-by'
import type { Lasting, QualityFigures } from '../../../model/hiring/analytics'
import type { Hire } from './applicants'
import type { Review } from './by-month'

/**
 * Highest first, because `bandOf` takes the first band whose least score is reached.
 */
const BANDS: [least: number, label: string][] = [
  [80, '80–100'],
  [60, '60–79'],
  [40, '40–59'],
  [0, '0–39'],
]
const NO_SCORE = 'No auto score'
/**
 * Rounds before comparing, so 79.5 falls in 80–100 and 79.4 in 60–79. A score of 0 is a real score
 * and lands in the lowest band; only null or undefined has none.
 */
const bandOf = (score: number | null | undefined) =>
  score == null ? NO_SCORE : (BANDS.find(([least]) => Math.round(score) >= least)?.[1] ?? NO_SCORE)
const BAND_ORDER = [...BANDS.map(([, label]) => label), NO_SCORE]

/** Which sources, scores and reviewers bring people who stay; with who said yes to whom of them. */
export function qualityFigures(
  hires: Hire[],
  saidYes: Pick<Review, 'application' | 'reviewer'>[],
  nameOf: (id: string) => string,
): QualityFigures {
  // Lets the reviews, which know only the application, find their hire.
  const hired = new Map(hires.map(hire => [hire.applicant.id, hire]))
  return {
    bySource: lasting(hires, ({ applicant }) => applicant.source),
    byBand: lasting(hires, ({ applicant }) => bandOf(applicant.autoScore)).sort(byBand),
    byStep: [...groupBy(hires, ({ applicant }) => applicant.job)].flatMap(([jobId, some]) =>
      [...testsOf(some)].flatMap(([stepId, t]) =>
        lasting(
          some.filter(({ applicant }) => stepId in applicant.scores),
          ({ applicant }) => bandOf(applicant.scores[stepId]),
        )
          .sort(byBand)
          .map(one => ({ ...one, jobId, stepId, band: one.key, label: `${t} · ${one.key}` })),
      ),
    ),
    byReviewer: [...groupBy(saidYes, ({ reviewer }) => reviewer)].map(([key, some]) => {
      // A reviewer may have said yes to the same application more than once; the set counts it
      // once. Applications without a hire drop out below.
      const theirs = new Set(some.map(({ application }) => application))
      return {
        label: nameOf(key),
        ...lastingOf(
          key,
          [...theirs].flatMap(id => hired.get(id) ?? []),
        ),
      }
    }),
  }
}

const lasting = <Key extends string>(hires: Hire[], keyOf: (hire: Hire) => Key) =>
  [...groupBy(hires, keyOf)].map(([key, some]) => lastingOf(key, some))

/**
 * The counts are independent of each other, so one hire may be in all four.
 */
const lastingOf = <Key extends string>(key: Key, hires: Hire[]): Lasting & { key: Key } => ({
  ...{ key, hires: hires.length },
  gateL: hires.filter(({ isReady }) => isReady).length,
  planDone: hires.filter(({ isOnboarded }) => isOnboarded).length,
  stayed: hires.filter(({ hasStayed }) => hasStayed).length,
  known: hires.filter(({ isKnown }) => isKnown).length,
})

const byBand = (one: Lasting, other: Lasting) => BAND_ORDER.indexOf(one.key) - BAND_ORDER.indexOf(other.key)

/** The tests in which a hire has a score. */
const testsOf = (hires: Hire[]) =>
  new Map(
    hires.flatMap(({ applicant: { steps, scores } }) =>
      steps.flatMap(({ id, t }): [string, string][] => (id in scores ? [[id, t]] : [])),
    ),
  )
