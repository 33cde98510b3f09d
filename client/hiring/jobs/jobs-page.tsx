/*
 * Shows the company's jobs under filter tabs, with useJobs holding the list, the chosen filter and
 * the actions that rows call. Filtering happens here on the loaded list, so tab counts and the
 * header line speak of the whole list and not of the tab shown. A list without jobs gets its own
 * start screen, apart from a filter that finds nothing.
 */
import '../tours'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import type { PageProps } from '../../core/client-module'
import { Button } from '../../ui/button'
import { Card } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { type JobFilter, jobsIn, jobTabs } from './job-filters'
import { JobRow } from './job-row'
import { NewJobPanel } from './new-job-panel'
import { useJobs } from './use-jobs'

/** The jobs that the company hires for. */
export function JobsPage({ params }: PageProps) {
  const { go } = useApp()
  const canCreate = Boolean(useAuth()?.boot.hiring?.canCreate)
  const { jobs, error, reload, filter, setFilter, act, remove, dialog } = useJobs()
  // A link with new=1 opens the panel at once, but only for those who may create jobs. It is read
  // on mount; a later change of params doesn't open it.
  const [isChoosing, setChoosing] = useState(canCreate && params.new === '1')
  const shown = jobs && jobsIn(jobs, filter)

  return (
    <Page>
      <PageHeader
        title="Jobs"
        desc={jobs?.length ? standing(jobs) : 'Each job has its own form, steps and links.'}
        {...(canCreate && {
          primary: { icon: Plus, label: 'New job', tour: 'jobs-new', onClick: () => setChoosing(true) },
        })}
      />
      {error && <ErrorState error={error} retry={reload} />}
      {!jobs && !error && <Loading label="Loading jobs" />}
      {jobs?.length === 0 && <NoJobs onStart={canCreate ? () => setChoosing(true) : undefined} />}
      {shown && jobs.length > 0 && (
        <>
          <div data-tour="jobs-filter" className="mb-4">
            <Tabs
              id="jobs-filter"
              label="Show"
              tabs={jobTabs(jobs, filter)}
              value={filter}
              onChange={id => setFilter(id as JobFilter)}
            />
          </div>
          {shown.length === 0 && <EmptyState compact {...nothingIn(filter)} />}
          {shown.length > 0 && (
            <Card tour="jobs-list">
              <ul>
                {shown.map((job, at) => (
                  <JobRow key={job.id} job={job} isFirst={at === 0} onAct={act} onRemove={remove} />
                ))}
              </ul>
            </Card>
          )}
        </>
      )}
      <NewJobPanel
        open={isChoosing}
        onClose={() => setChoosing(false)}
        onMade={id => go('hiring.job', { id })}
      />
      {dialog}
    </Page>
  )
}

/**
 * Without onStart the reader can't create jobs, so the text says how jobs come to them and the
 * button is left out.
 */
const NoJobs = ({ onStart }: { onStart: (() => void) | undefined }) => (
  <EmptyState
    title="No jobs yet"
    body={
      onStart
        ? 'Pick a role from the library. The form, steps and scoring come ready.'
        : 'When an owner or the People admin names you on a job, it shows here.'
    }
    action={onStart && <Button onClick={onStart}>Start from a role</Button>}
  />
)

function standing(jobs: Parameters<typeof jobsIn>[0]) {
  // 'live' holds paused jobs too, so they are taken out again: 3 open, 1 paused and 2 drafts read
  // '3 open, 2 in draft.' Archived jobs count in neither, as jobsIn keeps them to their own
  // filter.
  const open = jobsIn(jobs, 'live').filter(({ status }) => status === 'open').length
  return `${open} open, ${jobsIn(jobs, 'draft').length} in draft.`
}

function nothingIn(filter: JobFilter) {
  if (filter === 'draft') return { title: 'No drafts' }
  if (filter === 'closed') return { title: 'Nothing closed yet' }
  if (filter === 'archived') return { title: 'Nothing archived' }
  // Reached by 'live' and 'all'. 'all' leaves archived jobs out, so it can be empty although the
  // list isn't; only 'live' adds the hint on what to do.
  return {
    title: 'Nothing open right now',
    ...(filter === 'live' && { body: 'Publish a draft, or start a new job.' }),
  }
}
