import type { JobState } from '../../../model/hiring/job'
import type { JobListRow } from '../../../model/hiring/job-methods'

export type JobFilter = 'live' | 'draft' | 'closed' | 'all' | 'archived'

const STATES: Partial<Record<JobFilter, JobState[]>> = {
  live: ['open', 'paused'],
  draft: ['draft'],
  closed: ['closed'],
}

export const jobsIn = (jobs: JobListRow[], filter: JobFilter) =>
  jobs.filter(
    ({ archived, status }) =>
      archived === (filter === 'archived') && (STATES[filter]?.includes(status) ?? true),
  )

/** The tabs with how much each holds; archived jobs have one only while there are any. */
export function jobTabs(jobs: JobListRow[], chosen: JobFilter) {
  const tab = (id: JobFilter, label: string) => ({ id, label, count: jobsIn(jobs, id).length })
  const archived = tab('archived', 'Archived')
  return [
    tab('live', 'Open'),
    tab('draft', 'Drafts'),
    tab('closed', 'Closed'),
    tab('all', 'All'),
    ...(archived.count || chosen === 'archived' ? [archived] : []),
  ]
}

/** Nothing runs just now: the whole list says more than an empty one. */
export const hasNoneRunning = (jobs: JobListRow[]) => jobs.length > 0 && !jobsIn(jobs, 'live').length

export const titleOf = ({ title }: { title: string }) => title || 'Untitled job'
