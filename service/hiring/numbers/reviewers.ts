import { groupBy } from '../../../model/group-by'
import type { ReviewerFigures } from '../../../model/hiring/analytics'
import { quantile, sumOf } from '../../../model/numbers'
import type { StoredReview } from '../applications/reviews'
import { hoursBetween } from './shares'

export type Review = Pick<StoredReview, 'application' | 'reviewer' | 'total' | 'verdict' | 'at'>

/**
 * How much each reviewer scored, how high, and how far from their colleagues. Scores count where the viewer may know them:
 * an average over few would tell what somebody gave an applicant who is still to be reviewed.
 */
export function reviewerFigures(
  reviews: Review[],
  showsReviews: (application: string) => boolean,
  sentAt: (application: string) => string,
  nameOf: (id: string) => string,
): ReviewerFigures[] {
  const shown = reviews.filter(({ application }) => showsReviews(application))
  const scores = new Map(
    [...groupBy(shown, ({ application }) => application)].map(([application, some]) => [
      application,
      averages(some),
    ]),
  )
  return [...groupBy(reviews, ({ reviewer }) => reviewer)]
    .map(([id, some]) => {
      const own = [...new Set(some.map(({ application }) => application))]
      const given = own.flatMap(application => scores.get(application)?.get(id) ?? [])
      const apart = own.flatMap(application => distance(scores.get(application), id) ?? [])
      const hours = quantile(
        some.map(({ application, at }) => hoursBetween(sentAt(application), at)),
        0.5,
      )
      return {
        ...{ id, name: nameOf(id), reviewed: own.length },
        ...{ avg: averageOf(given), spread: averageOf(apart) },
        medianHours: hours === null ? null : Math.round(hours),
      }
    })
    .sort((one, other) => other.reviewed - one.reviewed)
}

/** What each reviewer gave one applicant: whoever also scored them in a call did so twice. */
const averages = (reviews: Review[]) =>
  new Map(
    [...groupBy(reviews, ({ reviewer }) => reviewer)].map(([reviewer, some]) => [
      reviewer,
      sumOf(some, ({ total }) => total) / some.length,
    ]),
  )

/** How far a score is from what colleagues gave the same applicant on average. */
function distance(scores: Map<string, number> | undefined, reviewer: string) {
  const own = scores?.get(reviewer)
  if (!scores || own === undefined || scores.size < 2) return undefined
  const others = (sumOf([...scores.values()]) - own) / (scores.size - 1)
  return Math.abs(own - others)
}

const averageOf = (numbers: number[]) => (numbers.length ? Math.round(sumOf(numbers) / numbers.length) : null)
