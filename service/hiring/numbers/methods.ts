/*
 * Offers two read methods over hiring figures, one for the overview and one for the analytics.
 * Each entry pairs a title and a right with the arguments it takes, and leaves the figures
 * themselves to the function in `run`.
 */
import { z } from 'zod'
import type { BegunIn } from '../../../model/hiring/analytics'
import { APPLICANT_SOURCES, type ApplicantSource } from '../../../model/hiring/application'
import type { HiringNumbersMethods } from '../../../model/hiring/numbers-methods'
import { OVERVIEW_DAYS } from '../../../model/hiring/overview'
import { IN_HIRING } from '../../../model/hiring/rights'
import { as, DAY, text } from '../../kernel/arguments'
import { type MethodsOf, read } from '../../kernel/method'
import { hiringAnalytics } from './analytics'
import { hiringOverview } from './overview'

/**
 * Either end may be left out, which leaves the period open on that side.
 */
const BEGUN = z.object({ from: DAY.optional(), to: DAY.optional() }) satisfies z.ZodType<BegunIn>
/**
 * `Object.keys` gives plain strings, hence the cast.
 */
const SOURCES = Object.keys(APPLICANT_SOURCES) as ApplicantSource[]

export const numbersMethods: MethodsOf<HiringNumbersMethods> = {
  'hiring.overview': read({
    title: 'See how hiring stands',
    may: IN_HIRING,
    takes: [as('period', z.object({ days: z.literal(OVERVIEW_DAYS) }))],
    // The period arrives as an object, while `hiringOverview` takes the bare number of days.
    run: (call, { days }) => hiringOverview(call, days),
  }),
  'hiring.analytics': read({
    title: 'See hiring in numbers',
    may: IN_HIRING,
    takes: [as('period', BEGUN), text('job', 80), as('source', z.enum(['', ...SOURCES]))],
    run: hiringAnalytics,
  }),
}
