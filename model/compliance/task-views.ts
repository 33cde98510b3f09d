/*
 * Decides which tasks a list shows. A filter has five parts, and a task must pass them all;
 * filterTasks can leave one out, so that a count beside each choice of that part still respects
 * the others. settledFilter runs on the filter itself, not on tasks, and resolves pairs of view
 * and state that would contradict each other.
 */
import { fiscalYearOf } from '../dates'
import { normText } from '../words'
import { type ComplianceTask, daysUntil, isTaskOpen, taskStatus } from './task'

export const TASK_VIEWS = {
  action: 'Needs action',
  open: 'All open',
  done: 'Done',
  backlog: 'Backlog',
  late: 'Late',
  month: 'Next 30 days',
  all: 'Everything',
  week: 'Next 7 days',
  quarter: 'Next 90 days',
  noowner: 'No owner, next 60 days',
  fy: 'This year',
}
export type TaskView = keyof typeof TASK_VIEWS

export interface TaskFilter {
  time: TaskView
  /**
   * The odd intersection keeps "all" as a suggestion in editors; a plain string would swallow it.
   */
  cat: 'all' | (string & {})
  /** "all", "me", "none" for nobody, or a person */
  who: 'all' | 'me' | 'none' | (string & {})
  /** a state; "open" for any */
  st: 'open' | (string & {})
  q: string
}

export const FIRST_FILTER: TaskFilter = { time: 'action', cat: 'all', who: 'all', st: 'open', q: '' }

function matchesTaskView(task: ComplianceTask, view: TaskView, today: string) {
  const days = daysUntil(task.due, today)
  // Both ends count: a task due today is within 7 days, and so is one due in exactly 7. Late and
  // backlog tasks are left out.
  const within = (most: number) => isTaskOpen(task) && !task.backlog && days >= 0 && days <= most
  switch (view) {
    case 'action':
      // Has no lower limit, unlike the week view, so late tasks stay in.
      return isTaskOpen(task) && (task.backlog || days <= 7)
    case 'backlog':
    case 'late':
      // These two view keys are also status names, so renaming one here would break the match.
      return taskStatus(task, today) === view
    case 'week':
      return within(7)
    case 'month':
      return within(30)
    case 'quarter':
      return within(90)
    case 'noowner':
      return isTaskOpen(task) && days <= 60
    case 'fy':
      return task.due !== '' && fiscalYearOf(task.due) === fiscalYearOf(today)
    case 'open':
      return isTaskOpen(task)
    case 'done':
      return task.st === 'Done'
    default:
      return true
  }
}

interface Looker {
  me: string
  today: string
  nameOf(person: string): string
}

/** The tasks that pass a filter; `except` one part of it, to count what the others leave. */
export function filterTasks(
  tasks: ComplianceTask[],
  { time, cat, who, st, q }: TaskFilter,
  { me, today, nameOf }: Looker,
  except?: keyof TaskFilter,
) {
  const person = who === 'me' ? me : who
  const typed = normText(q)
  const isTheirs = (task: ComplianceTask) => {
    if (who === 'all') return true
    if (who === 'none') return !task.owner
    // A closed task is found under its owner and also under whoever did it; an open one only under
    // its owner.
    return task.owner === person || (!isTaskOpen(task) && task.doneBy === person)
  }
  // Searches the owner's name, not the id. The fields are joined with spaces, so a phrase may run
  // from the title into the area.
  const isFound = ({ t, cat, owner, per, note }: ComplianceTask) =>
    [t, cat, nameOf(owner), per, note].join(' ').toLowerCase().includes(typed)
  return tasks.filter(
    task =>
      (except === 'time' || matchesTaskView(task, time, today)) &&
      (except === 'cat' || cat === 'all' || task.cat === cat) &&
      (except === 'who' || isTheirs(task)) &&
      (except === 'st' || st === 'open' || task.st === st) &&
      (!typed || isFound(task)),
  )
}

const OPEN_VIEWS: TaskView[] = ['action', 'backlog', 'late', 'week', 'month', 'quarter', 'noowner', 'open']

/** A view of open tasks and a closed state would show nothing together: what was chosen last wins. */
export function settledFilter(filter: TaskFilter, chosen?: keyof TaskFilter): TaskFilter {
  const { time, st } = filter
  const isClosed = st === 'Done' || st === 'Not needed'
  const isOpenView = OPEN_VIEWS.includes(time)
  // Choosing the view resets the state: "Next 7 days" over "Done" becomes any state.
  if (chosen === 'time') {
    const clashes = (isClosed && isOpenView) || (time === 'done' && st !== 'open' && st !== 'Done')
    return clashes ? { ...filter, st: 'open' } : filter
  }
  // Otherwise the state wins: "Done" picked in "Next 7 days" switches to the done view, and "Not
  // needed" to everything, since the done view holds only "Done". This also applies when `chosen`
  // is left out.
  if (isClosed && (isOpenView || (time === 'done' && st === 'Not needed')))
    return { ...filter, time: st === 'Done' ? 'done' : 'all' }
  return filter
}
