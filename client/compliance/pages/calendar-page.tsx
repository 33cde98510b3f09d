/*
 * Shows a month of deadlines as a grid, with lists for the picked day and for the whole month
 * beside it. One view object holds the month, the day and the filters; the filter bar and the grid
 * report partial changes, which the page merges into it. The same filtered tasks feed the grid and
 * both lists. A copy of the view is kept outside the component, so it is still there when the page
 * is mounted again.
 */
import { useState } from 'react'
import { weekendDays } from '../../../model/compliance/company-details'
import {
  byDue,
  type ComplianceTask,
  countTaskStatuses,
  TASK_STATUS,
  taskName,
  taskStatus,
} from '../../../model/compliance/task'
import { longDayText, MONTH_NAMES } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { onIdentityChange } from '../../core/identity'
import { ChoiceTabs } from '../../ui/form/choice-tabs'
import { LinkButton } from '../../ui/form/link-button'
import { MonthGrid } from '../../ui/month-grid'
import { moveMonth } from '../../ui/move-month'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { useCompliance } from '../data/use-compliance'
import { EmptyNote, GroupHeading } from '../kit/group-heading'
import { pillOf, SHOWN_STATUSES, STATUS_LOOKS } from '../kit/status-look'
import { TaskList } from '../kit/task-row'

interface CalendarView {
  y: number
  /** from 0 */
  m: number
  /**
   * The picked day, written like a task's due date, since it is looked up among the tasks by day
   * and among the holidays.
   */
  sel: string
  owner: 'all' | 'me'
  cat: string
  show: 'all' | 'action'
}

/** Whoever comes back finds the month they left. */
let lastView: CalendarView | undefined
// The variable outlives the page, so without this reset the next person would start with the month
// and filters of the one before.
onIdentityChange(() => {
  lastView = undefined
})

/** Every deadline of a month. */
export function CalendarPage() {
  const { boot } = useCompliance()
  const { today, company, holidays } = boot
  // The initializer runs only on mount: a kept view wins, otherwise the page starts from today.
  const [view, setKept] = useState<CalendarView>(() => lastView ?? firstView(today))
  // Sets the variable and the state to the same object, so the two can't drift apart. It merges
  // into the view of this render, so fields that change together belong in one call, as the Clear
  // link does it; a second call in the same handler would undo the first.
  const setView = (change: Partial<CalendarView>) => {
    lastView = { ...view, ...change }
    setKept(lastView)
  }
  const tasks = useShownTasks(view)
  // One grouping serves the grid and the list of the picked day. A day without tasks has no entry,
  // hence the empty list as fallback.
  const byDay = groupBy(tasks, ({ due }) => due)
  const ofDay = byDay.get(view.sel) ?? []
  // The view counts months from 0 and due dates count from 1, so y 2025 with m 6 gives "2025-07".
  // The padding is needed for the prefix to match.
  const month = `${view.y}-${String(view.m + 1).padStart(2, '0')}`
  // The filter makes a new array, so sorting this list by due date leaves the order by rank in
  // tasks alone.
  const ofMonth = tasks.filter(({ due }) => due.startsWith(month)).sort(byDue)
  const holiday = holidays[view.sel]
  return (
    <Page width="dash">
      <PageHeader title="Calendar" desc="Every deadline this month. Pick a day to see what's due." />
      <CalendarFilters view={view} onChange={setView} />
      <div className="mt-5 grid gap-x-8 gap-y-8 xl:grid-cols-[minmax(0,1fr)_360px]">
        <MonthGrid
          y={view.y}
          m={view.m}
          today={today}
          sel={view.sel}
          onPick={sel => setView({ sel })}
          onMove={step => setView(moveMonth(view, step, today))}
          byDay={Object.fromEntries(
            [...byDay].map(([day, due]) => [day, due.map(task => dayItem(task, today))]),
          )}
          weekend={weekendDays(company.weekendDays)}
          holidays={holidays}
          say={items =>
            spoken(
              items.map(({ task }) => task),
              today,
            )
          }
          legend={SHOWN_STATUSES.map(status => (
            <span key={status} className="flex items-center gap-1.5">
              <span className={`size-2.5 rounded-[3px] ${STATUS_LOOKS[status].dot}`} />
              {TASK_STATUS[status].t}
            </span>
          ))}
        />
        <aside className="min-w-0">
          <GroupHeading title={longDayText(view.sel)} count={ofDay.length || undefined} tour="cal-day" />
          {holiday && <p className="mb-2 text-compact text-muted">Public holiday: {holiday}</p>}
          {ofDay.length ? <TaskList compact tasks={ofDay} /> : <EmptyNote>Nothing due this day.</EmptyNote>}
          <GroupHeading title={`All in ${MONTH_NAMES[view.m]}`} count={ofMonth.length || undefined} />
          {ofMonth.length ? (
            <TaskList compact tasks={ofMonth} />
          ) : (
            <EmptyNote>Nothing due this month.</EmptyNote>
          )}
        </aside>
      </div>
    </Page>
  )
}

/**
 * Each control reports only its own field, and the page keeps the rest of the view.
 */
function CalendarFilters({
  view,
  onChange,
}: {
  view: CalendarView
  onChange(change: Partial<CalendarView>): void
}) {
  const { cats, tasks } = useCompliance().boot
  // The number beside an area leaves out the owner, the "Needs action" choice and the month. It is
  // the size of the area as a whole and can be larger than what the calendar shows.
  const counted = tasks.filter(({ st }) => st !== 'Not needed')
  // Month and picked day don't count as narrowing, and Clear leaves them as they are.
  const isNarrowed = view.owner !== 'all' || view.cat !== 'all' || view.show !== 'all'
  return (
    <div data-tour="cal-filters" className="my-4 flex flex-wrap items-center gap-2">
      <ChoiceTabs
        label="Owner"
        value={view.owner}
        onChange={owner => onChange({ owner })}
        options={[
          { id: 'all', label: 'Everyone' },
          { id: 'me', label: 'Mine' },
        ]}
      />
      <FilterPicker
        label="Area"
        value={view.cat}
        onChange={cat => onChange({ cat })}
        options={[
          { id: 'all', label: 'All areas' },
          ...cats.map(cat => ({ id: cat, label: cat, n: counted.filter(task => task.cat === cat).length })),
        ]}
      />
      <ChoiceTabs
        label="Show"
        value={view.show}
        onChange={show => onChange({ show })}
        options={[
          { id: 'all', label: 'All' },
          { id: 'action', label: 'Needs action' },
        ]}
      />
      {isNarrowed && (
        <LinkButton onClick={() => onChange({ owner: 'all', cat: 'all', show: 'all' })}>Clear</LinkButton>
      )}
    </div>
  )
}

/**
 * Applies the three filters and puts the lowest rank first. Tasks that are "Not needed" are left
 * out under every filter.
 */
function useShownTasks({ owner, cat, show }: CalendarView) {
  const { tasks, me, today } = useCompliance().boot
  // The status is worked out against today, so a task can come under "Needs action" just because
  // time passes. That choice keeps the ranks up to and including the one of "soon".
  const rank = (task: ComplianceTask) => TASK_STATUS[taskStatus(task, today)].rank
  // The filter also protects the shared list: sort works in place, and here it only reorders the
  // new array.
  return tasks
    .filter(
      task =>
        task.st !== 'Not needed' &&
        (owner === 'all' || task.owner === me.id) &&
        (cat === 'all' || task.cat === cat) &&
        (show === 'all' || rank(task) <= TASK_STATUS.soon.rank),
    )
    .sort((one, other) => rank(one) - rank(other))
}

/**
 * The blank month is just a placeholder: with a step of 0 it is left to moveMonth to fill in month
 * and day from today.
 */
function firstView(today: string): CalendarView {
  return { ...moveMonth({ y: 0, m: 0, sel: '' }, 0, today), owner: 'all', cat: 'all', show: 'all' }
}

/**
 * The task travels with its item because the grid hands the items back to say, where spoken counts
 * the tasks by status.
 */
function dayItem(task: ComplianceTask, today: string) {
  const status = taskStatus(task, today)
  return { id: task.id, label: taskName(task.t), dot: STATUS_LOOKS[status].dot, pill: pillOf(status), task }
}

/** "1 late, 2 due soon" */
function spoken(tasks: ComplianceTask[], today: string) {
  // A status with a count of 0 gives an empty array, which flatMap drops. The order is that of
  // SHOWN_STATUSES, and without tasks the result is an empty string.
  const counts = countTaskStatuses(tasks, today)
  return SHOWN_STATUSES.flatMap(status =>
    counts[status] ? `${counts[status]} ${TASK_STATUS[status].t.toLowerCase()}` : [],
  ).join(', ')
}
