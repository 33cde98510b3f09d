import { CalendarDays, Plane, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkDashboard } from '../../../model/projects/dashboard'
import type { FilterCond } from '../../../model/projects/view'
import { STATE_LABELS } from '../../../model/projects/work'
import { useApp } from '../../core/app-context'
import { errorOr } from '../../core/error-texts'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ChartCard } from '../../ui/charts/chart-card'
import { OTHER_COLOR, ordinalColor, seriesColor } from '../../ui/charts/colors'
import { deltaOf } from '../../ui/charts/delta'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { ChartSkeleton, Skeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { useProjects } from '../data/use-projects'
import { PriorityIcon } from '../glyphs/priority-icon'
import { StatusIcon } from '../glyphs/status-icon'
import { formatDay } from '../lib/day-words'
import { highShare } from '../lib/high-share'
import { priorityName } from '../lib/names'
import type { ProjectsPageProps } from '../pages'
import { firstScope, idOf, listBehind, type Scope, scopesOf } from './scopes'

export function InsightsPage({ params }: ProjectsPageProps) {
  const { boot } = useProjects()
  return boot ? <WorkInsights boot={boot} params={params} /> : null
}

function WorkInsights({ boot, params }: { boot: ProjectsBoot; params: Record<string, string> }) {
  const scopes = scopesOf(boot)
  const [chosen, choose] = useState(() => idOf(firstScope(scopes, params)))
  const scope = scopes.find(one => idOf(one) === chosen) ?? (scopes[0] as Scope)
  const { data, failure, reload } = useLoaded(
    async () => ({ of: chosen, board: await rpc('projects.dashboard', scope.scope, scope.team) }),
    [chosen],
  )
  const board = data?.of === chosen ? data.board : undefined
  return (
    <>
      {scopes.length > 1 && <ScopeSwitch scopes={scopes} value={chosen} onChange={choose} />}
      {board ? (
        <Board boot={boot} scope={scope} board={board} />
      ) : failure === undefined ? (
        <Coming />
      ) : (
        <ErrorState
          title="Work insights didn't load"
          error={errorOr(failure, "Couldn't load.")}
          retry={reload}
        />
      )}
    </>
  )
}

const MOST_TABS = 4

function ScopeSwitch({
  scopes,
  value,
  onChange,
}: {
  scopes: Scope[]
  value: string
  onChange(id: string): void
}) {
  const options = scopes.map(scope => ({ id: idOf(scope), label: scope.label }))
  return (
    <div data-tour="pj-scope" className="mb-5">
      {scopes.length > MOST_TABS ? (
        <FilterPicker label="Showing" value={value} options={options} onChange={onChange} />
      ) : (
        <Tabs role="radiogroup" label="Whose work" value={value} onChange={onChange} tabs={options} />
      )}
    </div>
  )
}

const Coming = () => (
  <div aria-busy="true" className="grid gap-5">
    <div className="grid grid-cols-2 gap-3 md:grid-cols-3">
      {[0, 1, 2, 3, 4, 5].map(place => (
        <Skeleton key={place} className="h-24 rounded-lg" />
      ))}
    </div>
    <div className="grid gap-5 lg:grid-cols-2">
      <ChartSkeleton />
      <ChartSkeleton />
    </div>
  </div>
)

interface BoardProps {
  boot: ProjectsBoot
  scope: Scope
  board: WorkDashboard
}

function Board(props: BoardProps) {
  const { boot, scope, board } = props
  const { counts, weekly } = board
  const isMe = scope.scope === 'me'
  const urgentShare = highShare(counts.high, counts.open)
  return (
    <div className="grid gap-5">
      <Headline {...props} />
      {!counts.open && weekly.every(({ added, done }) => !added && !done) && (
        <EmptyState
          compact
          title={isMe ? 'Nothing has been given to you yet' : 'No work here yet'}
          body={isMe && "When it is, how it's going shows here."}
        />
      )}
      {urgentShare > 0 && (
        <p className="flex gap-2 rounded-md bg-warn-soft px-3 py-2 text-sm text-warn">
          <TriangleAlert className="mt-0.5 size-4 shrink-0" aria-hidden="true" />
          <span>
            <b>{urgentShare}% of open work is High or Urgent.</b> When most things are important, priority
            stops helping anyone choose. Keep Urgent for “drop everything”, and use Normal for the usual.
          </span>
        </p>
      )}
      <div className="grid gap-5 lg:grid-cols-2">
        <Weekly weekly={weekly} />
        <Standing board={board} />
      </div>
      {!isMe && <WhoHasWhat boot={boot} board={board} />}
      <div className="grid gap-5 lg:grid-cols-2">
        <ItemList
          title="Late"
          empty="Nothing late."
          rows={board.overdue.map(item => ({
            ...item,
            aside: <span className="text-bad">{formatDay(item.due)}</span>,
          }))}
        />
        <ItemList
          title="Stuck"
          hint="In progress, nothing changed for 10+ days"
          empty="Nothing stuck."
          rows={board.stale.map(item => ({
            ...item,
            aside: <span className="text-warn">No change for {item.days} days</span>,
          }))}
        />
      </div>
    </div>
  )
}

function Headline({ boot, scope, board: { counts } }: BoardProps) {
  const { go } = useApp()
  const open =
    (conds: FilterCond[] = [], done?: 'all') =>
    () =>
      go('projects.issues', listBehind(boot, scope, conds, done))
  const due = (value: string): FilterCond => ({ f: 'due', op: 'is', v: [value] })
  const status = (category: string): FilterCond => ({ f: 'status', op: 'is', v: [`@${category}`] })
  return (
    <div data-tour="pj-kpis">
      <StatTiles
        items={[
          { label: 'Open', value: counts.open, onClick: open() },
          {
            label: 'Late',
            value: counts.overdue,
            ...(counts.overdue > 0 && { tone: 'bad' }),
            onClick: open([due('overdue')]),
          },
          { label: 'Due in 7 days', value: counts.week, onClick: open([due('next7')]) },
          {
            label: 'Done this week',
            value: counts.done7,
            delta: deltaOf(counts.done7, counts.done7prev, { vs: 'last week' }),
            onClick: open([status('done'), { f: 'completed', op: 'is', v: ['7'] }], 'all'),
          },
          { label: 'Waiting', value: counts.waiting, onClick: open([status('waiting')]) },
          scope.scope === 'me'
            ? {
                label: 'Urgent',
                value: counts.urgent,
                onClick: open([{ f: 'priority', op: 'is', v: ['1'] }]),
              }
            : {
                label: 'Nobody on it',
                value: counts.unassigned,
                onClick: open([{ f: 'assignee', op: 'is', v: ['none'] }]),
              },
        ]}
      />
    </div>
  )
}

const Weekly = ({ weekly }: Pick<WorkDashboard, 'weekly'>) => (
  <ChartCard
    tour="pj-weekly"
    title="Finished and added, each week"
    desc="More added than finished for weeks means the list only grows."
    table={{
      cols: ['Week', 'Added', 'Finished'],
      rows: weekly.map(({ week, added, done }) => [formatDay(week), added, done]),
    }}
  >
    <StackedBars
      height={210}
      labels={weekly.map(({ week }) => formatDay(week))}
      series={[
        { name: 'Added', values: weekly.map(({ added }) => added), color: OTHER_COLOR },
        { name: 'Finished', values: weekly.map(({ done }) => done), color: seriesColor(0) },
      ]}
    />
  </ChartCard>
)

function Standing({ board: { states, priority, counts } }: { board: WorkDashboard }) {
  const shown = states.filter(({ n }) => n)
  const all = Math.max(
    1,
    states.reduce((sum, { n }) => sum + n, 0),
  )
  const levels = priority.filter(({ n }) => n)
  const colorOf = (value: number) => (value ? ordinalColor(4, 4 - value) : OTHER_COLOR)
  return (
    <ChartCard
      title="Where the work is"
      table={{ cols: ['Status', 'Items'], rows: states.map(({ cat, n }) => [STATE_LABELS[cat], n]) }}
    >
      <ul className="grid gap-2 text-sm">
        {shown.map(({ cat, n }) => (
          <li key={cat} className="grid grid-cols-[16px_92px_minmax(0,1fr)_32px] items-center gap-2">
            <StatusIcon cat={cat} />
            {STATE_LABELS[cat]}
            <span className="h-2 rounded-full bg-(--c1)" style={{ width: `${(n / all) * 100}%` }} />
            <span className="num text-right">{n}</span>
          </li>
        ))}
      </ul>
      <h3 className="mt-6 mb-2 font-semibold text-sm">Priority of open work</h3>
      <div className="flex h-2.5 gap-0.5 overflow-hidden rounded-full">
        {levels.map(({ priority, n }) => (
          <span
            key={priority}
            title={`${priorityName(priority)}: ${n}`}
            style={{ width: `${(n / Math.max(1, counts.open)) * 100}%`, background: colorOf(priority) }}
          />
        ))}
      </div>
      <ul className="mt-3 flex flex-wrap gap-x-4 gap-y-1.5 text-xs">
        {levels.map(({ priority, n }) => (
          <li key={priority} className="flex items-center gap-1.5">
            <span className="size-2 rounded-full" style={{ background: colorOf(priority) }} />
            <PriorityIcon priority={priority} size={13} />
            {priorityName(priority)} <span className="num text-muted">{n}</span>
          </li>
        ))}
      </ul>
    </ChartCard>
  )
}

function WhoHasWhat({ boot, board: { people, unassigned } }: { boot: ProjectsBoot; board: WorkDashboard }) {
  const { go } = useApp()
  const shown = people.filter(({ open, done14 }) => open || done14).slice(0, 30)
  const most = Math.max(1, ...people.map(({ open }) => open))
  const openItemsOf = (assignee: string) =>
    go(
      'projects.issues',
      listBehind(boot, { scope: 'company', team: '', label: '' }, [
        { f: 'assignee', op: 'is', v: [assignee] },
      ]),
    )
  return (
    <ChartCard
      title="Who has what"
      desc="Open items per person, late in red. Leave in the next three weeks is marked, so work can move before it stalls."
      table={{
        cols: ['Person', 'Open', 'Late', 'Done in 2 weeks'],
        rows: shown.map(({ name, open, overdue, done14 }) => [name, open, overdue, done14]),
      }}
    >
      <ul className="-mx-2 grid gap-0.5">
        {shown.map(({ id, name, open, overdue, done14, leave }) => (
          <li key={id}>
            <button
              type="button"
              onClick={() => openItemsOf(id)}
              className="grid w-full items-center gap-x-4 gap-y-1 rounded-md px-2 py-2 text-left text-sm hover:bg-hover sm:grid-cols-[220px_minmax(0,1fr)_230px]"
            >
              <span className="min-w-0">
                <span className="block truncate">{name}</span>
                {leave.length > 0 && (
                  <span className="flex items-center gap-1 text-warn text-xs">
                    <Plane className="size-3.5" aria-hidden="true" />
                    On leave {leave.map(({ from, to }) => `${formatDay(from)} – ${formatDay(to)}`).join(', ')}
                  </span>
                )}
              </span>
              <span className="flex h-2 overflow-hidden rounded-full bg-[hsl(var(--chart-track))]">
                <span className="bg-bad" style={{ width: `${(overdue / most) * 100}%` }} />
                <span className="bg-(--c1)" style={{ width: `${((open - overdue) / most) * 100}%` }} />
              </span>
              <span className="num text-muted text-xs sm:text-right">
                {open} open{overdue > 0 && `, ${overdue} late`} · {done14} done in 2 weeks
              </span>
            </button>
          </li>
        ))}
      </ul>
      {unassigned > 0 && (
        <button
          type="button"
          onClick={() => openItemsOf('none')}
          className="mt-3 text-sm underline underline-offset-4"
        >
          {unassigned} open with nobody on them
        </button>
      )}
    </ChartCard>
  )
}

interface ItemListProps {
  title: string
  hint?: string
  empty: string
  rows: { id: string; key: string; title: string; assignee: string; aside: React.ReactNode }[]
}

function ItemList({ title, hint, empty, rows }: ItemListProps) {
  const { go } = useApp()
  return (
    <section aria-label={title} className="rounded-lg border border-line bg-card p-5">
      <h2 className="font-semibold text-sm">{title}</h2>
      {hint && (
        <p className="flex items-center gap-1.5 text-muted text-xs">
          <CalendarDays className="size-3.5" aria-hidden="true" />
          {hint}
        </p>
      )}
      {rows.length ? (
        <ul className="-mx-2 mt-2">
          {rows.map(({ id, key, title, assignee, aside }) => (
            <li key={id}>
              <button
                type="button"
                {...peekLink('projects.issue', { id })}
                onClick={() => go('projects.issue', { id })}
                className="flex min-h-9 w-full items-center gap-2 rounded-md px-2 text-left text-sm hover:bg-hover"
              >
                <span className="num shrink-0 text-muted text-xs">{key}</span>
                <span className="min-w-0 grow truncate">{title}</span>
                <span className="max-w-32 truncate text-muted text-xs max-sm:hidden">{assignee}</span>
                <span className="num shrink-0 text-xs">{aside}</span>
              </button>
            </li>
          ))}
        </ul>
      ) : (
        <p className="mt-2 text-muted text-sm">{empty}</p>
      )}
    </section>
  )
}
