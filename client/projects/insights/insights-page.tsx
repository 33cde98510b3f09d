/*
 * Shows how work goes within a chosen scope: oneself, a team, or the company. The page waits for
 * the boot data, works out which scopes this person has, and loads the dashboard of the selected
 * one from the server. The numbers on it are links: a click builds the filter of what was counted
 * and opens the Items list with it. Changing scope starts a new dashboard rather than updating the
 * old one.
 */
import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkDashboard } from '../../../model/projects/dashboard'
import { useApp } from '../../core/app-context'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { deltaOf } from '../../ui/charts/delta'
import { ChartGrid } from '../../ui/charts/report-layout'
import { type StatTile, StatTiles } from '../../ui/charts/stat-tiles'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { ChartSkeleton, Skeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { useProjects } from '../data/use-projects'
import { highShare } from '../lib/high-share'
import type { ProjectsPageProps } from '../pages'
import { LateItems, StuckItems } from './insight-lists'
import { PeopleLoad } from './people-load'
import { firstScope, idOf, isCond, listBehind, type OpenItems, type Scope, scopesOf } from './scopes'
import { WeeklyChart } from './weekly-chart'
import { WhereWorkIs } from './where-work-is'

/** How work goes, for one's own, a team's or the company's. */
export function InsightsPage({ params }: ProjectsPageProps) {
  // Nothing shows until boot is there, so everything below can rely on it.
  const { boot } = useProjects()
  return boot ? <WorkInsights boot={boot} params={params} /> : null
}

function WorkInsights({ boot, params }: { boot: ProjectsBoot; params: Record<string, string> }) {
  const scopes = scopesOf(boot)
  // The address is read on the first render only; after that the switch decides. The id is kept
  // rather than the scope, since scopesOf makes new objects on each render.
  const [key, setKey] = useState(() => idOf(firstScope(scopes, params)))
  // If the chosen scope is no longer offered after boot changes, this falls back to the widest one
  // that is.
  const scope = scopes.find(one => idOf(one) === key) ?? firstScope(scopes, {})
  // The key makes React mount a new Dashboard for each scope, so the numbers of one scope never
  // stand under the name of another while loading.
  return (
    <>
      <ScopeSwitch scopes={scopes} value={idOf(scope)} onChange={setKey} />
      <Dashboard key={idOf(scope)} boot={boot} scope={scope} />
    </>
  )
}

/**
 * Four scopes still show as tabs; a fifth turns them into a picker.
 */
const MOST_TABS = 4

interface ScopeSwitchProps {
  scopes: Scope[]
  value: string
  onChange(key: string): void
}

function ScopeSwitch({ scopes, value, onChange }: ScopeSwitchProps) {
  // Who has only their own work to look at has nothing to switch.
  if (scopes.length < 2) return null
  const options = scopes.map(scope => ({ id: idOf(scope), label: scope.label }))
  return (
    <div data-tour="pj-scope" className="mb-5 flex">
      {options.length > MOST_TABS ? (
        <FilterPicker label="Showing" value={value} options={options} onChange={onChange} />
      ) : (
        <Tabs role="radiogroup" label="Whose work" tabs={options} value={value} onChange={onChange} />
      )}
    </div>
  )
}

function Dashboard({ boot, scope }: { boot: ProjectsBoot; scope: Scope }) {
  const { go } = useApp()
  const { data, failure, reload } = useLoaded(() => rpc('projects.dashboard', scope.scope, scope.team))
  // The error takes the page only while there is no data; a failure that comes with data leaves
  // the numbers standing.
  if (!data && failure !== undefined)
    return (
      <ErrorState
        title="Work insights didn't load"
        error={errorOr(failure, "Couldn't load.")}
        retry={reload}
      />
    )
  if (!data) return <DashboardSkeleton />

  const isOwn = scope.scope === 'me'
  // A done left out arrives as undefined, so the default of listBehind applies.
  const openItems: OpenItems = (conds = [], done) =>
    go('projects.issues', listBehind(boot, scope, conds, done))
  // Work finished or added in one of the weeks is enough to count as not empty, even with nothing
  // open now. A weekly list without entries counts as empty.
  const isEmpty = !data.counts.open && data.weekly.every(({ added, done }) => !added && !done)
  return (
    <div className="grid gap-5 *:min-w-0">
      <div data-tour="pj-kpis">
        <StatTiles items={headlines(data, isOwn, openItems)} />
      </div>
      {isEmpty && (
        <EmptyState
          compact
          title={isOwn ? 'Nothing has been given to you yet' : 'No work here yet'}
          body={isOwn && "When it is, how it's going shows here."}
        />
      )}
      <PriorityWarning counts={data.counts} />
      <ChartGrid>
        <WeeklyChart weeks={data.weekly} />
        <WhereWorkIs data={data} />
      </ChartGrid>
      {!isOwn && <PeopleLoad data={data} onOpen={openItems} />}
      <ChartGrid>
        <LateItems items={data.overdue} />
        <StuckItems items={data.stale} />
      </ChartGrid>
    </div>
  )
}

/**
 * Makes six tiles, each opening the items it counts. The last depends on the scope: one's own work
 * shows what is urgent, as "Nobody on it" would make no sense there.
 */
function headlines({ counts }: WorkDashboard, isOwn: boolean, openItems: OpenItems): StatTile[] {
  const { open, overdue, week, done7, done7prev, waiting, urgent, unassigned } = counts
  return [
    { label: 'Open', value: open, onClick: () => openItems() },
    {
      label: 'Late',
      value: overdue,
      ...(overdue > 0 && { tone: 'bad' as const }),
      onClick: () => openItems([isCond('due', 'overdue')]),
    },
    { label: 'Due in 7 days', value: week, onClick: () => openItems([isCond('due', 'next7')]) },
    {
      label: 'Done this week',
      value: done7,
      delta: deltaOf(done7, done7prev, { vs: 'last week' }),
      // This tile counts finished items, so it asks for 'all' in place of the default 'none'.
      onClick: () => openItems([isCond('status', '@done'), isCond('completed', '7')], 'all'),
    },
    { label: 'Waiting', value: waiting, onClick: () => openItems([isCond('status', '@waiting')]) },
    isOwn
      ? { label: 'Urgent', value: urgent, onClick: () => openItems([isCond('priority', '1')]) }
      : { label: 'Nobody on it', value: unassigned, onClick: () => openItems([isCond('assignee', 'none')]) },
  ]
}

function PriorityWarning({ counts: { high, open } }: Pick<WorkDashboard, 'counts'>) {
  // No share, or a share of 0, means no warning; when to warn is up to highShare.
  const share = highShare(high, open)
  if (!share) return null
  return (
    <p className="flex items-start gap-2.5 rounded-lg bg-warn-soft px-4 py-3 text-sm text-warn">
      <TriangleAlert className="mt-0.5 size-4 shrink-0" aria-hidden="true" />
      <span>
        <b>{share}% of open work is High or Urgent.</b> When most things are important, priority stops helping
        anyone choose. Keep Urgent for “drop everything”, and use Normal for the usual.
      </span>
    </p>
  )
}

/**
 * Keeps the place of the six tiles and the first two charts; a change in the number of tiles
 * belongs here too.
 */
const DashboardSkeleton = () => (
  <div role="status" aria-busy="true" aria-label="Loading" className="grid gap-5">
    <div className="grid grid-cols-2 gap-3 sm:gap-4 md:grid-cols-3 2xl:grid-cols-6">
      {Array.from({ length: 6 }, (_, place) => (
        <Skeleton key={place} className="h-28 rounded-lg" />
      ))}
    </div>
    <ChartGrid>
      <ChartSkeleton />
      <ChartSkeleton />
    </ChartGrid>
  </div>
)
