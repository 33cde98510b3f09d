/*
 * Lists the tasks that pass the shared filter, grouped by urgency and month, and lets people with
 * the right permissions tick several and change them together. Search, pickers and view tabs write
 * to the filter; useListedTasks hands back the resulting tasks, the counts per view and the ways
 * to reset. The ticked ids are the page's own state, passed down to the rows and to the bar with
 * the bulk actions. Drawing is limited to a growing first part of the list, while the counts cover
 * all of it.
 */
import { Plus, X } from 'lucide-react'
import { useState } from 'react'
import { canEditTask, mayIn } from '../../../model/compliance/boot'
import { type ComplianceTask, taskStatus } from '../../../model/compliance/task'
import { TASK_VIEWS, type TaskView } from '../../../model/compliance/task-views'
import { monthYear } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { FilterChip } from '../../ui/form/filter-chip'
import { LinkButton } from '../../ui/form/link-button'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { PicksBar } from '../../ui/picks-bar'
import { SearchField } from '../../ui/search-field'
import { EmptyState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { useGrowingList } from '../../ui/use-growing-list'
import { setTaskFilter } from '../data/task-filter'
import { useCompliance } from '../data/use-compliance'
import { GroupHeading } from '../kit/group-heading'
import { TaskList } from '../kit/task-row'
import { emptyTask } from '../overlays/overlay'
import { TaskFilters } from './task-filters'
import { type ListedTasks, useListedTasks } from './use-listed-tasks'

/** Every filing, payment and meeting, by how urgent it is. */
export function TasksPage() {
  const { boot, setOverlay } = useCompliance()
  const list = useListedTasks()
  // Undefined means nobody is selecting, an empty set means selecting with nothing ticked yet. The
  // difference decides whether tick boxes, bar and the Cancel label appear, so test for the set
  // itself and not for its size.
  const [picked, setPicked] = useState<ReadonlySet<string>>()
  const { tasks, filter } = list
  // One of the three permissions is enough to select; the bar then offers only the actions that
  // fit.
  const maySelect = (['assign', 'dates', 'edit_any'] as const).some(permission => mayIn(boot, permission))
  // Works from the latest state, so two quick ticks don't overwrite each other.
  const toggle = (id: string) => setPicked(now => toggled(now, id))
  // The button stays while selecting even if a filter empties the list, otherwise there would be
  // no Cancel. Adding a task is hidden during that time.
  return (
    <Page>
      <PageHeader
        title="Tasks"
        desc={
          mayIn(boot, 'see_all')
            ? 'Every filing, payment and meeting, with its due date and status.'
            : 'Your tasks, and the ones shared with you.'
        }
        actions={
          maySelect &&
          (tasks.length > 0 || picked) && (
            <Button
              variant="outline"
              data-tour="tk-select"
              onClick={() => setPicked(picked ? undefined : new Set())}
            >
              {picked ? 'Cancel' : 'Select'}
            </Button>
          )
        }
        {...(mayIn(boot, 'add') &&
          !picked && {
            primary: {
              icon: Plus,
              label: 'Add a task',
              tour: 'tk-add',
              // Starts the task in the area being filtered on, so it fits that filter; with all
              // areas shown it takes the first, or an empty one if there is none.
              onClick: () =>
                setOverlay({
                  kind: 'add',
                  task: emptyTask(filter.cat === 'all' ? (boot.cats[0] ?? '') : filter.cat),
                }),
            },
          })}
      />
      <SearchField
        label="Search compliance tasks"
        placeholder="Search tasks"
        tour="tk-search"
        value={filter.q}
        onChange={q => setTaskFilter({ q })}
        className="mb-3"
      />
      <TaskFilters list={list} />
      <Views list={list} />
      <div className="mb-3 flex min-h-6 flex-wrap items-center gap-x-4 gap-y-1 text-compact text-muted">
        <span role="status">{plural(tasks.length, 'task')}</span>
        {list.isNarrowed && <LinkButton onClick={list.clear}>Clear filters</LinkButton>}
        {picked && (
          <span className="ml-auto flex gap-4">
            <LinkButton onClick={() => setPicked(new Set(tasks.map(({ id }) => id)))}>
              Select all {tasks.length}
            </LinkButton>
            {picked.size > 0 && <LinkButton onClick={() => setPicked(new Set())}>Clear</LinkButton>}
          </span>
        )}
      </div>
      {tasks.length === 0 ? (
        <EmptyState
          title="No tasks match these filters"
          action={
            (filter.time !== 'all' || list.isNarrowed) && (
              <Button variant="outline" onClick={() => list.showEverything()}>
                Show every task
              </Button>
            )
          }
        />
      ) : (
        <Groups tasks={tasks} {...(picked && { picked, onPick: toggle })} />
      )}
      {picked && <PickedBar picked={picked} tasks={tasks} onDone={() => setPicked(undefined)} />}
    </Page>
  )
}

/**
 * These two lists also define what a shortcut is: a view in neither, such as 'week', 'fy' or
 * 'noowner', has no tab or option and is shown as a removable chip. Adding a view to one of them
 * takes its chip away.
 */
const MAIN_VIEWS: TaskView[] = ['action', 'open', 'done']
const MORE_VIEWS: TaskView[] = ['backlog', 'late', 'month', 'all']

function Views({ list: { filter, countOf } }: { list: ListedTasks }) {
  const { time } = filter
  // The picker gets an empty value when the current view is not one of its own, so it doesn't seem
  // to be chosen.
  const isShortcut = !MAIN_VIEWS.includes(time) && !MORE_VIEWS.includes(time)
  const show = (view: string) => setTaskFilter({ time: view as TaskView }, 'time')
  // an empty backlog is nothing to choose
  const more = MORE_VIEWS.filter(
    view => view === time || (view !== 'backlog' && view !== 'late') || countOf(view) > 0,
  )
  // Removing the chip returns to 'action'. For 'noowner' the owner filter is reset as well, since
  // that shortcut was opened with the owner set to none and would otherwise go on hiding every
  // task that has one.
  return (
    <div data-tour="tk-views" className="my-4 flex flex-wrap items-center gap-2">
      {isShortcut && (
        <FilterChip
          on
          onClick={() => setTaskFilter({ time: 'action', ...(time === 'noowner' && { who: 'all' }) }, 'time')}
        >
          {TASK_VIEWS[time]} <span className="num">{countOf(time)}</span>
          <X className="size-3.5" aria-hidden="true" />
          <span className="sr-only">Remove the {TASK_VIEWS[time]} shortcut</span>
        </FilterChip>
      )}
      <Tabs
        label="Which tasks"
        value={time}
        onChange={show}
        tabs={MAIN_VIEWS.map(view => ({ id: view, label: TASK_VIEWS[view], count: countOf(view) }))}
      />
      <FilterPicker
        label="More views"
        value={MORE_VIEWS.includes(time) ? time : ''}
        onChange={show}
        options={more.map(view => ({ id: view, label: TASK_VIEWS[view], n: countOf(view) }))}
      />
    </div>
  )
}

/**
 * The picking props are passed on untouched to each list, so without them the rows are drawn
 * without selection.
 */
function Groups({
  tasks,
  ...picking
}: {
  tasks: ComplianceTask[]
  picked?: ReadonlySet<string>
  onPick?(id: string): void
}) {
  const { today } = useCompliance().boot
  // Status comes before date: a late task due in November stands under "Late", not under its
  // month. Grouping uses the whole list, not the drawn part, so each heading shows its full count.
  const groups = groupBy(tasks, task => {
    const status = taskStatus(task, today)
    if (status === 'backlog') return 'Backlog'
    if (status === 'late') return 'Late'
    return task.due ? monthYear(task.due) : 'No due date'
  })
  const { shown, end } = useGrowingList(tasks)
  // Looks tasks up by object identity, which works because the groups hold the same objects as the
  // list. A set keeps this quick with thousands of tasks.
  const drawn = new Set(shown)
  return (
    <>
      <div className="grid gap-7">
        {[...groups].map(([title, theirs], place) => {
          // A group of 40 with 10 drawn so far shows 10 rows under a heading that says 40. A group
          // with none drawn yet is left out, heading included, until the list has grown to it.
          const rows = theirs.filter(task => drawn.has(task))
          return (
            rows.length > 0 && (
              <section key={title}>
                <GroupHeading title={title} count={theirs.length} />
                <TaskList tasks={rows} {...(!place && { tour: 'tk-list' })} {...picking} />
              </section>
            )
          )
        })}
      </div>
      {end}
    </>
  )
}

/**
 * Calling onDone ends the selection: the page sets its state back to undefined. It serves both the
 * bar's clear button and the bulk overlay.
 */
interface PickedBarProps {
  picked: ReadonlySet<string>
  tasks: ComplianceTask[]
  onDone(): void
}

/** What can be done with all that is ticked, also with what the filters hide by now. */
function PickedBar({ picked, tasks, onDone }: PickedBarProps) {
  const { boot, setOverlay } = useCompliance()
  // Without the general permission, one editable task in the current list is enough to offer the
  // status action.
  const mayEdit = mayIn(boot, 'edit_any') || tasks.some(task => canEditTask(boot, task))
  // Copies the ticked ids into an array at the click, so later ticks don't change what the overlay
  // was given.
  const open = (what: 'owner' | 'st' | 'due') =>
    setOverlay({ kind: 'bulk', what, ids: [...picked], done: onDone })
  // A missing permission leaves false in its place, which the filter drops, so only the permitted
  // pairs become buttons.
  const steps = [
    mayIn(boot, 'assign') && (['owner', 'Assign'] as const),
    mayEdit && (['st', 'Status'] as const),
    mayIn(boot, 'dates') && (['due', 'Due date'] as const),
  ].filter(step => step !== false)
  return (
    <PicksBar text={`${picked.size} selected`} onClear={onDone}>
      {steps.map(([what, label]) => (
        <Button key={what} size="sm" variant="outline" disabled={!picked.size} onClick={() => open(what)}>
          {label}
        </Button>
      ))}
    </PicksBar>
  )
}

/**
 * Returns a new set, as React would ignore a change made inside the old one. Deleting reports
 * whether the id was there: from {a, b}, toggling a gives {b}, and toggling it again adds it back.
 * An undefined set counts as empty.
 */
function toggled(set: ReadonlySet<string> = new Set(), id: string): ReadonlySet<string> {
  const next = new Set(set)
  if (!next.delete(id)) next.add(id)
  return next
}
