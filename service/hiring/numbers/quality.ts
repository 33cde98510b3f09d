import { groupBy } from '../../../model/group-by'
import type { Lasting, QualityFigures } from '../../../model/hiring/analytics'
import type { Applicant } from './applicants'
import type { Review } from './reviewers'
import { hiresAmong } from './speed'

const BANDS: [least: number, label: string][] = [
  [80, '80–100'],
  [60, '60–79'],
  [40, '40–59'],
  [0, '0–39'],
]
const NO_SCORE = 'No auto score'
const bandOf = (score: number | null | undefined) =>
  score == null ? NO_SCORE : (BANDS.find(([least]) => Math.round(score) >= least)?.[1] ?? NO_SCORE)
const BAND_ORDER = [...BANDS.map(([, label]) => label), NO_SCORE]

/** Which sources, scores and reviewers bring people who stay. */
export function qualityFigures(
  applicants: Applicant[],
  reviews: Pick<Review, 'application' | 'reviewer' | 'verdict'>[],
  nameOf: (id: string) => string,
): QualityFigures {
  const hires = hiresAmong(applicants)
  const hired = new Map(hires.map(hire => [hire.id, hire]))
  const saidYes = reviews.filter(({ application, verdict }) => verdict === 'yes' && hired.has(application))
  return {
    bySource: lasting(hires, ({ source }) => source),
    byBand: lasting(hires, ({ autoScore }) => bandOf(autoScore)).sort(byBand),
    byStep: stepsOf(hires).flatMap(({ jobId, stepId, t }) =>
      lasting(
        hires.filter(({ job, scores }) => job === jobId && stepId in scores),
        ({ scores }) => bandOf(scores[stepId]),
      )
        .sort(byBand)
        .map(one => ({ ...one, jobId, stepId, band: one.key, label: `${t} · ${one.key}` })),
    ),
    byReviewer: [...groupBy(saidYes, ({ reviewer }) => reviewer)].map(([key, some]) => {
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

const lasting = <Key extends string>(hires: Applicant[], keyOf: (hire: Applicant) => Key) =>
  [...groupBy(hires, keyOf)].map(([key, some]) => lastingOf(key, some))

const lastingOf = <Key extends string>(key: Key, hires: Applicant[]): Lasting & { key: Key } => ({
  ...{ key, hires: hires.length },
  gateL: hires.filter(({ isReady }) => isReady).length,
  planDone: hires.filter(({ isOnboarded }) => isOnboarded).length,
  stayed: hires.filter(({ hasStayed }) => hasStayed).length,
  known: hires.filter(({ isKnown }) => isKnown).length,
})

const byBand = (one: Lasting, other: Lasting) => BAND_ORDER.indexOf(one.key) - BAND_ORDER.indexOf(other.key)

/** The tests in which a hire has a score; jobs that began with the same role share their steps' ids. */
function stepsOf(hires: Applicant[]) {
  const steps = new Map<string, { jobId: string; stepId: string; t: string }>()
  for (const { job, steps: asked, scores } of hires)
    for (const { id, t } of asked) if (id in scores) steps.set(`${job} ${id}`, { jobId: job, stepId: id, t })
  return [...steps.values()]
}
