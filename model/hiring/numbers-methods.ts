/*
 * Declares the two calls that return hiring's figures and marks both as `read`. The overview takes
 * its period only from `OVERVIEW_DAYS`, so 7, 30 or 90 days, not a free number.
 */
import type { Traits } from '../traits'
import type { BegunIn, HiringAnalytics } from './analytics'
import type { ApplicantSource } from './application'
import type { HiringOverview, OVERVIEW_DAYS } from './overview'

export interface HiringNumbersMethods {
  'hiring.overview'(asked: { days: (typeof OVERVIEW_DAYS)[number] }): HiringOverview
  /** an empty job or source stands for all */
  'hiring.analytics'(begun: BegunIn, job: string, source: ApplicantSource | ''): HiringAnalytics
}

export const hiringNumbersTraits = {
  'hiring.overview': 'read',
  'hiring.analytics': 'read',
} as const satisfies Traits<HiringNumbersMethods>
