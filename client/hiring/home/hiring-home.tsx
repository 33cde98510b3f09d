/*
 * Puts the hiring dashboard together: one load by useOverview feeds the tiles, charts, review
 * queue and lists, and changing the period loads it again. Until there is data the page shows a
 * loading state or an error, and a company with nothing yet gets an invitation to start. The
 * header button and that invitation open the same new job panel, which leads on to the job it
 * made.
 */
import '../tours'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { OVERVIEW_DAYS } from '../../../model/hiring/overview'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { Button } from '../../ui/button'
import { ChartGrid } from '../../ui/charts/report-layout'
import { Loading } from '../../ui/loading'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { NewJobPanel } from '../jobs/new-job-panel'
import { AttentionSection } from './attention-section'
import { FunnelCard } from './funnel-card'
import { HeadlineTiles } from './headline-tiles'
import { RecentSection } from './recent-section'
import { ReviewNext } from './review-next'
import { SourcesCard } from './sources-card'
import { useOverview } from './use-overview'

/** Where hiring stands, and whom to review next. */
export function HiringHome() {
  const { go } = useApp()
  const canCreate = Boolean(useAuth()?.boot.hiring?.canCreate)
  const { overview, error, reload, days, setDays } = useOverview()
  const [isChoosing, setChoosing] = useState(false)
  // All three must be empty. With no open job and no applicants in the chosen period, one older
  // application still in the queue is enough to show the dashboard. While nothing is loaded this
  // is undefined, so neither view shows.
  const isNew = overview && !overview.kpis.openJobs && !overview.kpis.applicants && !overview.queue.length

  // The error, the loading state and the dashboard exclude each other, because useOverview
  // withholds an error once it has data. Tab ids are strings made from OVERVIEW_DAYS, which is why
  // Number(id) gives back a valid period.
  return (
    <Page width="dash">
      <PageHeader
        title="Hiring"
        desc="Jobs, applicants and who to review next."
        actions={
          <div data-tour="hh-range">
            <Tabs
              id="hh-range"
              size="sm"
              label="Period"
              tabs={OVERVIEW_DAYS.map(days => ({ id: String(days), label: `${days} days` }))}
              value={String(days)}
              onChange={id => setDays(Number(id) as typeof days)}
            />
          </div>
        }
        {...(canCreate && {
          primary: { icon: Plus, label: 'New job', tour: 'hh-new', onClick: () => setChoosing(true) },
        })}
      />
      {error && <ErrorState error={error} retry={reload} />}
      {!overview && !error && <Loading label="Loading hiring" />}
      {isNew && (
        <EmptyState
          title="Start with one job"
          body="Pick a role from the library, share its link, and applicants do the rest before anyone has to look."
          action={canCreate && <Button onClick={() => setChoosing(true)}>Start from a role</Button>}
        />
      )}
      {overview && !isNew && (
        <>
          <HeadlineTiles overview={overview} />
          <ChartGrid className="mt-5 mb-10">
            <FunnelCard overview={overview} />
            <SourcesCard overview={overview} />
          </ChartGrid>
          <ReviewNext overview={overview} />
          <AttentionSection jobs={overview.attention} />
          <RecentSection events={overview.recent} />
        </>
      )}
      <NewJobPanel
        open={isChoosing}
        onClose={() => setChoosing(false)}
        onMade={id => go('hiring.job', { id })}
      />
    </Page>
  )
}
