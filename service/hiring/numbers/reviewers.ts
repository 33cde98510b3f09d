import { groupBy } from '../../../model/group-by'
import type { ReviewerFigures } from '../../../model/hiring/analytics'
import { quantile, sumOf } from '../../../model/numbers'
import type { Review } from './by-month'
import { hoursBetween } from './shares'

type Scored = Pick<Review, 'application' | 'reviewer' | 'total' | 'at'>

/** Scores count where the viewer may know them. */
export function countReviewers(
  reviews: Scored[],
  showsReviews: (application: string) => boolean,
  sentAt: (application: string) => string,
) {
  const all = new Map<string, { reviewed: number; given: number[]; apart: number[]; hours: number[] }>()
  for (const [application, some] of groupBy(reviews, one => one.application)) {
    const isShown = showsReviews(application)
    const scores = scoresOf(some)
    const total = sumOf([...scores.values()])
    for (const [reviewer, score] of scores) {
      const own = all.get(reviewer) ?? { reviewed: 0, given: [], apart: [], hours: [] }
      all.set(reviewer, own)
      own.reviewed++
      if (!isShown) continue
      own.given.push(score)
      const others = scores.size - 1
      if (others) own.apart.push(Math.abs(score - (total - score) / others))
    }
    const sent = sentAt(application)
    for (const { reviewer, at } of some) all.get(reviewer)?.hours.push(hoursBetween(sent, at))
  }
  return all
}

/**
 * How much each reviewer scored, how high, and how far from their colleagues: an average over few would tell what somebody
 * gave an applicant who is still to be reviewed.
 */
export const reviewerFigures = (
  counts: ReturnType<typeof countReviewers>,
  nameOf: (id: string) => string,
): ReviewerFigures[] =>
  [...counts]
    .map(([id, { reviewed, given, apart, hours }]) => ({
      ...{ id, name: nameOf(id), reviewed },
      ...{ avg: averageOf(given), spread: averageOf(apart), medianHours: wholeOf(quantile(hours, 0.5)) },
    }))
    .sort((one, other) => other.reviewed - one.reviewed)

/** What each reviewer gave one applicant: on average, where they also scored them in a call. */
function scoresOf(reviews: Scored[]) {
  const scores = new Map<string, number>()
  for (const { reviewer, total } of reviews) {
    const own = scores.has(reviewer) ? reviews.filter(one => one.reviewer === reviewer) : undefined
    scores.set(reviewer, own ? sumOf(own, one => one.total) / own.length : total)
  }
  return scores
}

const averageOf = (numbers: number[]) => wholeOf(numbers.length ? sumOf(numbers) / numbers.length : null)
const wholeOf = (number: number | null) => (number === null ? null : Math.round(number))
