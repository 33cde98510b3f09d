/*
 * Shows the work calendar: filters on top, a bar of the month by status, then the month grid
 * beside a list for the chosen day and one for the rest of the month. All entries are built once
 * from the boot data and the items, then filtered and sorted into shown, from which the grid, the
 * bar and both lists are derived. The view is held in state and copied to a module variable, so it
 * outlasts the component.
 */
import { useMemo, useState } from 'react'
import { outranks } from '../../../model/access'
import { dayText, MONTH_NAMES, parseIsoDate } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkItem } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { onIdentityChange } from '../../core/identity'
import { Button } from '../../ui/button'
import { ShareBar } from '../../ui/charts/share-bar'
import { MonthGrid } from '../../ui/month-grid'
import { moveMonth } from '../../ui/move-month'
import { Tabs } from '../../ui/tabs'
import { useProjects } from '../data/use-projects'
import { byUrgency, type CalendarEntry, calendarEntries } from './calendar-entries'
import { CalendarFilter } from './calendar-filter'
import { CalendarList } from './calendar-list'
import { DATE_CLASS_ORDER, DATE_CLASSES } from './date-class'
import { reportingTree } from './reporting-tree'
import './calendar-tour'

interface CalendarView {
  y: number
  /** from 0 */
  m: number
  /**
   * The chosen day, written like an entry's due, since it is used directly as the key into byDay.
   */
  sel: string
  whose: 'all' | 'team' | 'me'
  /** of one project, of none, or all */
  project: string
  onlyPressing: boolean
}

/** Whoever comes back finds the month, the day and the filters as they were. */
let remembered: CalendarView | undefined
// The variable belongs to the module and would otherwise outlive a change of identity, handing one
// person's view to the next.
onIdentityChange(() => {
  remembered = undefined
})

export function CalendarPage() {
  const { boot, issues } = useProjects()
  // Waiting here lets WorkCalendar rely on both being present, notably in its state initialiser,
  // which runs only once and reads today.
  return boot && issues ? <WorkCalendar boot={boot} issues={issues} /> : null
}

function WorkCalendar({ boot, issues }: { boot: ProjectsBoot; issues: WorkItem[] }) {
  const { today } = boot
  const [view, setView] = useState<CalendarView>(() => remembered ?? viewOf(today))
  // Merges into the view of the current render, so two calls in one handler would both start from
  // the same view and the second would undo the first. Changes that belong together go in one
  // call, as Clear does.
  const show = (changes: Partial<CalendarView>) => {
    remembered = { ...view, ...changes }
    setView(remembered)
  }
  const entries = useMemo(() => calendarEntries(boot, issues), [boot, issues])
  const tree = useMemo(() => reportingTree(boot.people, boot.me.id), [boot.people, boot.me.id])
  const hasTeam = tree.size > 1 || outranks(boot.me.role, 'manager')
  // A remembered 'team' is read as 'all' when there is no team tab to show it. The stored choice
  // isn't touched, so it applies again should the team come back.
  const whose = view.whose === 'team' && !hasTeam ? 'all' : view.whose

  // An entry must pass all three filters: owner, project and urgency, where pressing means late or
  // soon. toSorted makes a copy, leaving the memoised entries in their own order.
  const shown = useMemo(
    () =>
      entries
        .filter(
          ({ ownerId, projectId, sig }) =>
            (whose === 'all' || (whose === 'me' ? ownerId === boot.me.id : tree.has(ownerId))) &&
            (view.project === 'all' || projectId === (view.project === 'none' ? '' : view.project)) &&
            (!view.onlyPressing || sig === 'late' || sig === 'soon'),
        )
        .toSorted(byUrgency),
    [entries, whose, view.project, view.onlyPressing, tree, boot.me.id],
  )
  const byDay = useMemo(() => groupBy(shown, ({ due }) => due), [shown])
  // Months count from 0 in the view, so y 2025 and m 2 give "2025-03", the start of a due like
  // "2025-03-14". Without the padding "2025-3" would match nothing.
  const month = `${view.y}-${String(view.m + 1).padStart(2, '0')}`
  const ofMonth = shown.filter(({ due }) => due.startsWith(month))
  // Looks through everything shown, not only this month's entries.
  const ofDay = byDay.get(view.sel) ?? []
  // Sorts by date alone. The sort is stable, so entries of the same day keep the order of urgency
  // they had in shown.
  const others = ofMonth
    .filter(({ due }) => due !== view.sel)
    .toSorted((one, other) => (one.due < other.due ? -1 : one.due > other.due ? 1 : 0))
  const monthName = MONTH_NAMES[view.m] ?? ''
  // Checks the whose in effect rather than the stored one, so a team choice that isn't applied
  // doesn't bring up Clear.
  const isFiltered = whose !== 'all' || view.project !== 'all' || view.onlyPressing

  // The filter gets the unfiltered entries for its counts. The month's list is keyed by month, so
  // moving to another month mounts it afresh instead of carrying its state over. "The rest of" is
  // said only when the chosen day and the remainder both have entries.
  return (
    <>
      <div data-tour="cal-filters" className="mb-4 flex flex-wrap items-center gap-2">
        <Tabs
          label="Whose"
          value={whose}
          onChange={id => show({ whose: id as CalendarView['whose'] })}
          tabs={[
            { id: 'all', label: 'Everyone' },
            ...(hasTeam ? [{ id: 'team', label: 'My team' }] : []),
            { id: 'me', label: 'Mine' },
          ]}
        />
        <CalendarFilter
          boot={boot}
          entries={entries}
          project={view.project}
          onlyPressing={view.onlyPressing}
          onChange={show}
        />
        {isFiltered && (
          <Button
            size="sm"
            variant="ghost"
            onClick={() => show({ whose: 'all', project: 'all', onlyPressing: false })}
          >
            Clear
          </Button>
        )}
      </div>
      <MonthByStatus title={`${monthName} by status`} entries={ofMonth} />
      <div className="grid grid-cols-[minmax(0,1fr)] items-start gap-6 xl:grid-cols-[minmax(0,1fr)_340px]">
        <MonthGrid
          y={view.y}
          m={view.m}
          today={today}
          sel={view.sel}
          onPick={sel => show({ sel })}
          onMove={step => show(moveMonth(view, step, today))}
          byDay={Object.fromEntries(byDay)}
          weekend={boot.weekend}
          restLabel="Weekend"
          legend={<Legend />}
          say={sayClasses}
        />
        <div>
          <section data-tour="cal-day" className="mb-6">
            <ListHeading title={dayTitle(view.sel)} count={ofDay.length} />
            {ofDay.length ? (
              <CalendarList boot={boot} entries={ofDay} />
            ) : (
              <p className="text-muted text-sm">Nothing due this day.</p>
            )}
          </section>
          <section>
            <ListHeading
              title={ofDay.length && others.length ? `The rest of ${monthName}` : `All in ${monthName}`}
              count={others.length}
            />
            {others.length ? (
              <CalendarList key={month} boot={boot} entries={others} />
            ) : (
              <p className="text-muted text-sm">
                {ofMonth.length ? 'Nothing else due this month.' : 'Nothing due this month.'}
              </p>
            )}
          </section>
        </div>
      </div>
    </>
  )
}

function viewOf(today: string): CalendarView {
  // Splits "2025-03-14" into 2025 and 3, leaving the day out, and takes one off the month to count
  // from 0.
  const [y, month] = today.split('-').map(Number) as [number, number]
  return { y, m: month - 1, sel: today, whose: 'all', project: 'all', onlyPressing: false }
}

const dayTitle = (day: string) => dayText(parseIsoDate(day), { weekday: true, year: true })

/**
 * A count of 0 is left out, as the text below the heading already says that nothing is due.
 */
const ListHeading = ({ title, count }: { title: string; count: number }) => (
  <h2 className="mb-2.5 flex items-baseline gap-2 font-semibold text-base">
    {title}
    {count > 0 && <span className="num font-normal text-compact text-muted">{count}</span>}
  </h2>
)

/**
 * Every date class gets a segment, even with a count of 0, so their order stays the same from
 * month to month.
 */
const MonthByStatus = ({ title, entries }: { title: string; entries: CalendarEntry[] }) => (
  <section className="mb-5 rounded-lg border border-line bg-card p-4">
    <h2 className="mb-3 flex items-baseline justify-between font-semibold text-sm">
      {title}
      <span className="num font-normal text-muted text-xs">{plural(entries.length, 'date')}</span>
    </h2>
    <ShareBar
      segs={DATE_CLASS_ORDER.map(sig => ({
        key: sig,
        label: DATE_CLASSES[sig].text,
        count: entries.filter(entry => entry.sig === sig).length,
        status: DATE_CLASSES[sig].status,
      }))}
    />
  </section>
)

/**
 * Puts a group of entries into words for the grid, in the order of urgency. A class without
 * entries yields an empty array, which flatMap drops, so no "0" is ever said.
 */
function sayClasses(entries: CalendarEntry[]) {
  const counts = groupBy(entries, ({ sig }) => sig)
  return DATE_CLASS_ORDER.flatMap(sig => {
    const count = counts.get(sig)?.length
    return count ? `${count} ${DATE_CLASSES[sig].text.toLowerCase()}` : []
  }).join(', ')
}

/**
 * Built from the same table and order as the bar and the spoken counts, so a class added there
 * turns up in all three.
 */
const Legend = () => (
  <>
    {DATE_CLASS_ORDER.map(sig => (
      <span key={sig} className="flex items-center gap-1.5">
        <span className={`size-2.5 rounded-[3px] ${DATE_CLASSES[sig].dot}`} />
        {DATE_CLASSES[sig].text}
      </span>
    ))}
    <span>◆ Milestone or project date</span>
  </>
)
