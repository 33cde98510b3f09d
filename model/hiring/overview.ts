import type { FunnelCount } from './analytics'
import type { ApplicantSource, Application } from './application'

export const OVERVIEW_DAYS = [7, 30, 90] as const

/** Where hiring stands, and what to do next. */
export interface HiringOverview {
  kpis: {
    openJobs: number
    /** who began in the period */
    applicants: number
    /** whenever they were sent */
    toReview: number
    approved: number
    medianDaysToHire: number | null
  }
  /** the days that were counted */
  range: { from: string; to: string }
  funnel: FunnelCount[]
  sources: { source: ApplicantSource; applicants: number; hires: number }[]
  /** the first of those that wait for review, the oldest first */
  queue: Application[]
  attention: { jobId: string; title: string; reason: string }[]
  /** the newest first */
  recent: { appId: string; text: string; jobTitle: string; at: string }[]
}
