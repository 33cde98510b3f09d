/*
 * Draws the compliance start page, or the access page when that is asked for by someone who is not
 * an admin. The headline, the tiles, the status bar and the task sections each take their figures
 * from overviewOf on the same boot data, which keeps their numbers in agreement. Nearly everything
 * clickable leads to the task list through openList, with a view that fits the figure clicked. No
 * state is held here: navigation goes through the app context and adding a task through the
 * compliance overlay.
 */
import { Plus } from 'lucide-react'
import { mayIn } from '../../../model/compliance/boot'
import { overviewOf } from '../../../model/compliance/overview'
import { countTaskStatuses } from '../../../model/compliance/task'
import type { TaskFilter } from '../../../model/compliance/task-views'
import { fiscalYearLabel, fiscalYearOf } from '../../../model/dates'
import { percentOf, sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { ShareBar } from '../../ui/charts/share-bar'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { PagePart } from '../../ui/entry-key'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { TitledCard } from '../../ui/titled-card'
import { useCompliance } from '../data/use-compliance'
import { SHOWN_STATUSES, statusSegment } from '../kit/status-look'
import { emptyTask } from '../overlays/overlay'
import { YourAccessPage } from '../tools/your-access-page'
import { AreaProgress } from './area-progress'
import { headlineOf } from './headline'
import { NeedsYou } from './needs-you'
import { OverviewTaskSection } from './overview-task-section'
import { TradeLicenceNote } from './trade-licence-note'
import { useOpenList } from './use-open-list'

/** Where the company stands with its filings, and what comes first. */
export function OverviewPage({ showsAccess }: { showsAccess: boolean }) {
  // An admin gets the overview even when showsAccess is set, matching the header below, which
  // offers the access button only to others. Opening access is a navigation with access set to
  // '1', and going back names the overview as its target.
  const { boot } = useCompliance()
  const { go, back } = useApp()
  if (showsAccess && !boot.me.admin)
    return (
      <PagePart value="access">
        <YourAccessPage onBack={() => back('compliance.overview')} />
      </PagePart>
    )
  return <ComplianceOverview onAccess={() => go('compliance.overview', { access: '1' })} />
}

/**
 * The add button exists only with the 'add' permission: without it the spread gets false, which
 * adds no props, so the header receives no primary action at all.
 */
function ComplianceOverview({ onAccess }: { onAccess(): void }) {
  const { boot, setOverlay } = useCompliance()
  const openList = useOpenList()
  const { today, company, me, cats } = boot
  // The year's tasks feed the status bar, doFirst and ahead the two sections below it.
  const { year, doFirst, ahead } = overviewOf(boot)
  return (
    <Page width="dash">
      <PageHeader
        title="Compliance"
        desc={`What's due, what's late and who owns it · ${company.name || 'Your company'} · ${fiscalYearLabel(fiscalYearOf(today))}`}
        actions={
          !me.admin && (
            <Button variant="ghost" onClick={onAccess}>
              Your access
            </Button>
          )
        }
        {...(mayIn(boot, 'add') && {
          primary: {
            icon: Plus,
            label: 'Add a task',
            tour: 'ov-add',
            // The new task starts in the first area of the company, or with an empty one when
            // there are no areas.
            onClick: () => setOverlay({ kind: 'add', task: emptyTask(cats[0] ?? '') }),
          },
        })}
      />
      <Headline />
      <Glance />
      <TitledCard
        className="mt-4"
        title="This year's tasks by status"
        action={`${plural(
          sumOf(SHOWN_STATUSES, status => countTaskStatuses(year, today)[status]),
          'task',
        )} · ${fiscalYearLabel(fiscalYearOf(today))}`}
      >
        <ShareBar
          segs={SHOWN_STATUSES.map(status => ({
            ...statusSegment(status),
            count: countTaskStatuses(year, today)[status],
            // A status without an entry in the table opens the 'all' view instead of failing.
            onClick: () => openList({ time: VIEW_OF_STATUS[status] ?? 'all' }),
          }))}
        />
      </TitledCard>
      <div className="mt-8 grid gap-x-10 gap-y-8 lg:grid-cols-[minmax(0,1fr)_320px]">
        <div className="min-w-0">
          <NeedsYou />
          <OverviewTaskSection
            title="Do first"
            tour="ov-first"
            tasks={doFirst}
            empty="Nothing overdue or due this week."
            onAll={() => openList({ time: 'action' })}
          />
          <OverviewTaskSection
            title="Next 60 days"
            tour="ov-ahead"
            tasks={ahead}
            empty="Nothing else in the next 60 days."
          />
        </div>
        <aside className="min-w-0">
          <AreaProgress onPick={cat => openList({ time: 'fy', cat })} />
          <TradeLicenceNote />
        </aside>
      </div>
    </Page>
  )
}

/**
 * Translates a task status into the view that lists it. Some names differ, so a status can't be
 * passed on as it is: 'soon' opens 'week', 'upcoming' opens 'month' and 'later' opens 'fy'.
 */
const VIEW_OF_STATUS: Partial<Record<string, TaskFilter['time']>> = {
  backlog: 'backlog',
  late: 'late',
  soon: 'week',
  upcoming: 'month',
  later: 'fy',
  done: 'done',
}

/**
 * Calls headlineOf on each render, so the sentence follows the boot data without being stored.
 */
function Headline() {
  const { boot } = useCompliance()
  const { title, sub } = headlineOf(boot)
  return (
    <div data-tour="ov-status" className="mb-5">
      <p className="font-semibold text-xl tracking-[-0.01em] sm:text-2xl">{title}</p>
      <p className="mt-1 max-w-[70ch] text-muted text-sm">{sub}</p>
    </div>
  )
}

/**
 * Four figures, each of which opens the task list on click. Tones are spread in only when their
 * condition holds, so a tile without a problem gets no tone prop.
 */
function Glance() {
  const { boot } = useCompliance()
  const openList = useOpenList()
  const { counts, doneThisYear, onTime, next30, noOwner } = overviewOf(boot)
  // Backlog and late are added up here just as in the headline's title: 3 and 2 show as 5 in both
  // places.
  const attention = counts.backlog + counts.late
  // The share of this year's finished tasks that were on time: 6 of 8 gives 75%, which is under 80
  // and turns the tile to a warning, while 8 of 10 does not. With nothing finished the tile shows
  // a dash, and the length test keeps it from warning about an empty year.
  const rate = percentOf(onTime.length, doneThisYear.length)
  const hasBacklog = counts.backlog > 0
  return (
    <div data-tour="ov-glance">
      <StatTiles
        items={[
          {
            label: 'Done on time',
            value: doneThisYear.length ? `${rate}%` : '–',
            sub: doneThisYear.length
              ? `${onTime.length} of ${doneThisYear.length} this year`
              : 'nothing done yet this year',
            ...(doneThisYear.length > 0 && rate < 80 && { tone: 'warn' as const }),
            // Opens the 'done' view, also when the tile shows only a dash.
            onClick: () => openList({ time: 'done' }),
          },
          {
            label: hasBacklog ? 'Late and backlog' : 'Late',
            value: attention,
            sub: hasBacklog ? `${counts.backlog} from before VexoKX` : 'past the due date',
            ...(attention > 0 && { tone: 'bad' as const }),
            // Follows the label: with any backlog the click opens the 'backlog' view, without one
            // the 'late' view.
            onClick: () => openList({ time: hasBacklog ? 'backlog' : 'late' }),
          },
          {
            label: 'Next 7 days',
            value: counts.soon,
            sub: `${next30.length} in the next 30 days`,
            // The click matches the tile's main figure of 7 days, not the 30 days named under it.
            onClick: () => openList({ time: 'week' }),
          },
          {
            label: 'No owner',
            value: noOwner.length,
            sub: 'due in the next 60 days',
            // Sets the owner filter along with the view. The chip on the tasks page that removes
            // this shortcut puts the owner back to 'all', so the two belong together.
            onClick: () => openList({ time: 'noowner', who: 'none' }),
          },
        ]}
      />
    </div>
  )
}
