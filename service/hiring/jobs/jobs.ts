import type { JobContent, JobState } from '../../../model/hiring/job'
import { RUNS_HIRING } from '../../../model/hiring/rights'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'

export interface StoredJob extends JobContent {
  status: JobState
  archived: boolean
  /** earlier ends of its page's address, since it was published: posters and posts go on leading here */
  oldSlugs: string[]
  by: string
  at: string
  changedAt: string
  publishedAt: string
}

export const Jobs = kind<StoredJob>('job', {
  area: 'hiring',
  seenBy: call =>
    runsHiring(call) ? {} : { any: [{ managerId: call.me.id }, { reviewers: { has: call.me.id } }] },
  history: true,
  upgrades: [old => (old.publishedAt ? old : { ...old, oldSlugs: [] })],
  columns: ['status', 'archived', 'managerId', 'slug', 'closesOn', 'at'],
  lists: ['reviewers', 'oldSlugs'],
  indexes: [['managerId'], ['slug'], ['status', 'closesOn'], ['at']],
  foundBy: { texts: ['title', 'location'], asHeard: true },
})

/** Owners and People admins see all of hiring; others the jobs that they manage or review. */
export const runsHiring = (call: ReadCall) => hasRight(call, RUNS_HIRING)
