/*
 * Divides one person's work into buckets by due date. myWorkOf narrows the issues from own to open
 * to active, merges in the tasks of other modules and returns the results along with a function
 * that gives the sorted entries of one bucket. Dates are compared as text, which needs them
 * written year first with fixed widths; an empty string means no date.
 */
import { addDays, dayOfMoment, daysBetween } from '../../../model/dates'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { MyWorkTask } from '../../../model/projects/my-work'
import type { WorkItem } from '../../../model/projects/work'
import { categoryOf } from '../lib/item-state'

export type WorkEntry = { due: string; item: WorkItem } | { due: string; task: MyWorkTask }

/**
 * The order here is the order of the sections on the page. The const assertion keeps the ids as
 * literal types, from which Bucket is made.
 */
export const BUCKETS = [
  { id: 'late', title: 'Late', hint: 'Past their date', tone: 'text-bad' },
  { id: 'today', title: 'Today', tone: 'text-warn' },
  { id: 'week', title: 'This week' },
  { id: 'later', title: 'Later' },
  { id: 'none', title: 'No date', hint: 'Give each a date, or move it to the backlog' },
] as const
type Bucket = (typeof BUCKETS)[number]['id']

/** Everything that one person has, as their page counts and divides it. */
export function myWorkOf(boot: ProjectsBoot, issues: WorkItem[], tasks: MyWorkTask[]) {
  const { me, today } = boot
  const mine = issues.filter(({ assigneeId }) => assigneeId === me.id)
  const open = mine.filter(({ doneAt, canceledAt, archived }) => !doneAt && !canceledAt && !archived)
  const active = open.filter(item => categoryOf(boot, item) !== 'backlog')
  const entries: WorkEntry[] = [
    ...active.map(item => ({ due: item.due, item })),
    // items of one's own come from the list, which shows a change at once, and notices have a section of their own
    ...tasks
      .filter(({ source }) => source !== 'projects' && source !== 'notices')
      .map(task => ({ due: task.due, task })),
  ]
  // doneThisWeek starts from mine, since open has already dropped finished items. Done six days
  // ago counts, seven days ago doesn't.
  return {
    entries,
    active,
    backlog: open.length - active.length,
    inProgress: active.filter(item => ['doing', 'waiting'].includes(categoryOf(boot, item))),
    doneThisWeek: mine.filter(({ doneAt }) => doneAt && daysBetween(dayOfMoment(doneAt), today) < 7).length,
    of: (bucket: Bucket) => entries.filter(({ due }) => bucketOf(due, today) === bucket).toSorted(byUrgency),
  }
}

function bucketOf(due: string, today: string): Bucket {
  // Has to come first: as text, an empty string is less than a date, so undated work would land in
  // late.
  if (!due) return 'none'
  if (due < today) return 'late'
  if (due === today) return 'today'
  // The seventh day still belongs to the week: from 2025-11-05 that is up to 2025-11-12.
  return due <= addDays(today, 7) ? 'week' : 'later'
}

/**
 * Serves twice: as the text “9”, which sorts after years that start with 2, and as the priority of
 * tasks and of items without one.
 */
const LAST = 9

function byUrgency(one: WorkEntry, other: WorkEntry) {
  const [first, second] = [one, other].map(({ due }) => due || `${LAST}`) as [string, string]
  if (first !== second) return first < second ? -1 : 1
  // Priority 1 against none gives 1 - 9, so the first goes ahead. A tie keeps the order of
  // entries, as the sort is stable.
  return priorityOf(one) - priorityOf(other)
}

const priorityOf = (entry: WorkEntry) => ('item' in entry && entry.item.priority) || LAST
