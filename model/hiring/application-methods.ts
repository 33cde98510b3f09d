import type { FileData } from '../kernel/files'
import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { ApplicantSource, Application, ApplicationState } from './application'
import type { ApplicationDetail, Verdict } from './review'

export interface ApplicationMethods {
  'hiring.apps'(asked: ApplicationsAsked & PageAsked): Page<Application>
  /** how many of those there are, and where they stand */
  'hiring.apps.counts'(filter: ApplicationFilter): ApplicationCounts
  'hiring.apps.file'(asked: ApplicationsAsked, format: 'csv' | 'pdf'): FileData
  'hiring.app.get'(id: string): ApplicationDetail
  /** `step` is the live call that it is of; empty for the application as a whole */
  'hiring.review.save'(
    id: string,
    scores: Record<string, number>,
    verdict: Verdict,
    note: string,
    step: string,
  ): ApplicationDetail
  'hiring.decide'(id: string, decision: Decision, options: DecideOptions): ApplicationDetail
  'hiring.bulkReject'(ids: string[], note: string, message: string): BulkRejectResult
  'hiring.reopen'(id: string, reason: string): ApplicationDetail
  /** `joiner` is their record in People, which stays */
  'hiring.offer.withdraw'(id: string, reason: string): ApplicationDetail & { joiner: { pid: string } }
  'hiring.app.erase'(id: string, reason: string): ApplicationDetail
}

export const applicationTraits = {
  'hiring.apps': 'read',
  'hiring.apps.counts': 'read',
  'hiring.apps.file': 'read apart',
} as const satisfies Traits<ApplicationMethods>

/** Which applications; what is left out narrows nothing. */
export interface ApplicationFilter {
  job?: string | undefined
  source?: ApplicantSource | undefined
  /** the job's link that they came through */
  link?: string | undefined
  /** one that they have begun */
  step?: string | undefined
  device?: string | undefined
  /** where they stopped: "Form", or the title of a step */
  stage?: string | undefined
  reviewer?: string | undefined
  /** the reviewer's */
  verdict?: Verdict | undefined
  /** when they began, in Dhaka: 0 is Sunday */
  dow?: number | undefined
  hour?: number | undefined
  /** `open` waits for a decision */
  status?: ApplicationState | 'open' | 'sent' | undefined
  held?: boolean | undefined
  /** that wait for the caller to decide on or to score them */
  mine?: true | undefined
  /** of the auto score; both ends count */
  scoreMin?: number | undefined
  scoreMax?: number | undefined
  /** days on which they began */
  from?: string | undefined
  to?: string | undefined
  /** days on which they sent it */
  sentFrom?: string | undefined
  sentTo?: string | undefined
  /** part of a name, a phone number or an id */
  q?: string | undefined
}

export const APPLICATION_ORDERS = ['submitted', 'name', 'auto', 'review'] as const
export type ApplicationOrder = (typeof APPLICATION_ORDERS)[number]

/** The newest first unless told otherwise. */
export interface ApplicationsAsked extends ApplicationFilter {
  sort?: ApplicationOrder | undefined
  /** the smallest first */
  up?: boolean | undefined
}

export interface ApplicationCounts {
  total: number
  /** those on hold are counted apart */
  states: { status: ApplicationState; held: boolean; count: number }[]
  /** of one job, where those stand who are still applying */
  stages: { stage: string; count: number }[]
}

export const DECISIONS = ['approve', 'reject', 'next', 'hold'] as const
export type Decision = (typeof DECISIONS)[number]

export interface DecideOptions {
  /** for the hiring team */
  note?: string | undefined
  /** for the applicant, in their mail */
  message?: string | undefined
  /** the first day of whoever is hired */
  start?: string | undefined
  title?: string | undefined
  /** turned down without a mail */
  silent?: boolean | undefined
  /** whether "hold" sets them aside or takes them back; without it, the other of what they are */
  held?: boolean | undefined
}

export interface BulkRejectResult {
  rejected: number
  /** left as they were: only their job's hiring manager decides */
  notYours: number
}
