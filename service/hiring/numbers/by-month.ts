import { monthLater } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { Applications } from '../applications/applications'
import { Reviews, type StoredReview } from '../applications/reviews'
import { JobEditions } from '../jobs/editions'
import { Jobs } from '../jobs/jobs'
import { seenOfJobs } from '../sight'
import { addedUp } from './added-up'
import { type Applicant, type Asked, allApplicants, isAskedBy, momentsOf } from './applicants'
import { keptRecords } from './kept-records'

export type Review = Pick<StoredReview, 'application' | 'reviewer' | 'step' | 'verdict' | 'total' | 'at'>

/** Those who began in one month, and what was said of them. */
export interface Month {
  applicants: Applicant[]
  reviews: Review[]
}

/** For so many who see others, or ask for other jobs. */
const MOST_KEPT = 20

/**
 * Counts those who began in a period. To count tens of thousands takes most of a second: what a whole month comes to is kept
 * until somebody in it changes. `viewer` names who is told it, where it isn't the same for all who see these applicants.
 */
export function countedByMonth<Counts>(count: (call: ReadCall, month: Month, job?: string) => Counts) {
  const keptCounts = keptWhile([Jobs, JobEditions], () => new Map<string, WeakMap<Month, Counts>>())
  return (call: ReadCall, asked: Asked, viewer = ''): Counts => {
    const { job, source } = asked
    const isAsked = isAskedBy(call, asked)
    const counted = (month: Month) => count(call, amongThese(month, isAsked), job)
    const all = keptCounts(call)
    const key = JSON.stringify([viewer, seenOfJobs(call), job, source])
    const kept = all.get(key) ?? new WeakMap<Month, Counts>()
    if (!all.has(key) && all.size >= MOST_KEPT) all.clear()
    all.set(key, kept)
    const { from, to = ALWAYS } = momentsOf(asked)
    const parts = [...allMonths(call)].flatMap(([name, month]) => {
      const next = monthLater(name, 1)
      if (next <= from || name > to) return []
      if (name < from || next > to) return counted(month)
      const known = kept.get(month) ?? counted(month)
      kept.set(month, known)
      return known
    })
    return addedUp([count(call, { applicants: [], reviews: [] }, job), ...parts])
  }
}

const ALWAYS = '9999'

function amongThese({ applicants, reviews }: Month, isAsked: (applicant: Applicant) => boolean): Month {
  const those = applicants.filter(isAsked)
  if (those.length === applicants.length) return { applicants, reviews }
  const ids = new Set(those.map(({ id }) => id))
  return { applicants: those, reviews: reviews.filter(({ application }) => ids.has(application)) }
}

/** The first first. Each is the same object as long as nothing of it changes. */
const allMonths = keptWhile<ReadonlyMap<string, Month>>([Applications, Reviews], (call, earlier) => {
  const months = new Map<string, Month>()
  const monthOf = ({ startedAt }: Applicant) => {
    const name = startedAt.slice(0, '2026-12'.length)
    const month = months.get(name) ?? { applicants: [], reviews: [] }
    months.set(name, month)
    return month
  }
  const applicants = allApplicants(call)
  for (const applicant of applicants.values()) monthOf(applicant).applicants.push(applicant)
  for (const review of allReviews(call).values()) {
    const applicant = applicants.get(review.application)
    if (applicant) monthOf(applicant).reviews.push(review)
  }
  return new Map(
    [...months]
      .sort(([one], [other]) => (one < other ? -1 : 1))
      .map(([name, month]) => {
        const before = earlier?.found.get(name)
        return [name, before && isSame(before, month) ? before : month]
      }),
  )
})

const isSame = (one: Month, other: Month) =>
  areSame(one.applicants, other.applicants) && areSame(one.reviews, other.reviews)

const areSame = <Item>(some: Item[], others: Item[]) =>
  some.length === others.length && some.every((item, at) => item === others[at])

export const allReviews = keptRecords(
  Reviews,
  ['application', 'reviewer', 'step', 'verdict', 'total', 'at'],
  () =>
    ([, application, reviewer, step, verdict, total, at]): Review => ({
      application,
      reviewer,
      step,
      verdict,
      total,
      at,
    }),
)
