/*
 * Turns a condition into a test for one item. `matchCond` sends fields whose values can be listed
 * to `valueTest`, and dates, spans of days and flags to tests of their own. `ITEM_VALUES` and
 * `asItemValue` must write values the same way, as they're compared as text; the counts in the
 * filter rely on both as well.
 */
import { addDays, weekStart } from '../../../model/dates'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, FilterField } from '../../../model/projects/view'
import type { WorkItem } from '../../../model/projects/work'
import { stateOf } from './item-state'

type Test = (item: WorkItem) => boolean

/** What a condition asks of each item. */
export function matchCond(boot: ProjectsBoot, cond: FilterCond): Test {
  const { f, op, v } = cond
  if (isValued(f)) return v.length ? valueTest(boot, { ...cond, f }) : () => true
  const meets = f === 'due' ? dueTest(boot, v) : isDays(f) ? lastDaysTest(boot, f, v) : FLAGS[f](boot)
  // Stands before the `not`, so a condition without a usable value lets everything through
  // whichever op it has.
  if (!meets) return () => true
  return op === 'not' ? item => !meets(item) : meets
}

/** When it was done or cancelled; what has neither is still open, or was finished before that was kept. */
export const finishedAt = (item: WorkItem) => item.doneAt || item.canceledAt

/** The moment at which the last so many days began; today is one of them. */
export const startOfLastDays = (today: string, days: number) =>
  new Date(`${addDays(today, 1 - Math.min(days, MOST_DAYS))}T00:00+06:00`).toISOString()
/**
 * The count can come from an address. A huge one would lead to a date that `Date` can't hold, and
 * `toISOString` throws on that.
 */
const MOST_DAYS = 36_500

/** What an item holds in fields that hold one thing of several, in the form in which conditions name it. */
export const ITEM_VALUES = {
  // Gives the category and the name, so that a condition may use either. The name is in small
  // letters, as `asItemValue` makes the other side.
  status: (item: WorkItem, boot: ProjectsBoot) => {
    const state = stateOf(boot, item)
    return state ? [`@${state.cat}`, state.name.toLowerCase()] : ['@todo']
  },
  assignee: (item: WorkItem) => [item.assigneeId || 'none'],
  creator: (item: WorkItem) => [item.creatorId],
  priority: (item: WorkItem) => [String(item.priority)],
  project: (item: WorkItem) => [item.projectId || 'none'],
  milestone: (item: WorkItem) => [item.milestoneId || 'none'],
  team: (item: WorkItem) => [item.teamId],
  labels: (item: WorkItem) => item.labelIds,
}
export type ValuedField = keyof typeof ITEM_VALUES
export const isValued = (field: FilterField): field is ValuedField => Object.hasOwn(ITEM_VALUES, field)

/** The value of a condition as `ITEM_VALUES` has it. */
export function asItemValue({ me }: ProjectsBoot, field: ValuedField, value: string) {
  // Each value takes the form that items give: `me` becomes the person's id, and a priority typed
  // as `02` becomes `2`.
  if (field === 'status') return value.toLowerCase()
  if (field === 'assignee' || field === 'creator') return value === 'me' ? me.id : value
  return field === 'priority' ? String(Number(value)) : value
}

function valueTest(boot: ProjectsBoot, { f, op, v }: FilterCond & { f: ValuedField }): Test {
  const wanted = new Set(v.map(value => asItemValue(boot, f, value)))
  const valuesOf = ITEM_VALUES[f]
  // Every wanted label has to be there; the other ops are met or failed by a single one.
  if (f === 'labels' && op === 'all') return item => [...wanted].every(id => item.labelIds.includes(id))
  const hasOne: Test = item => valuesOf(item, boot).some(value => wanted.has(value))
  return op === 'not' || (f === 'labels' && op === 'none') ? item => !hasOne(item) : hasOne
}

const dueTest = ({ today }: ProjectsBoot, values: string[]): Test | undefined =>
  values.length ? item => values.some(value => matchDue(value, item.due, today)) : undefined

export function matchDue(value: string, due: string, today: string) {
  // An item without a date meets only `none`, so it passes when the op is `not` and the value is,
  // say, `overdue`.
  if (!due) return value === 'none'
  const [preset, day = ''] = value.split(':')
  switch (preset) {
    case 'any':
      return true
    case 'overdue':
      return due < today
    case 'today':
      return due === today
    case 'next7':
      // Today and the seven days after it: from the 5th up to the 12th.
      return due >= today && due <= addDays(today, 7)
    case 'week':
      // Up to Sunday, without the days already past: on Wednesday 2025-11-05 it's the 5th to the
      // 9th.
      return due >= today && due <= addDays(weekStart(today, 1), 6)
    case 'before':
      return !!day && due < day
    case 'after':
      // Without the check for a day, a bare `after:` would match every date, since any text is
      // greater than an empty one.
      return !!day && due > day
    default:
      return false
  }
}

const MOMENTS = {
  created: (item: WorkItem) => item.createdAt,
  updated: (item: WorkItem) => item.updatedAt,
  completed: finishedAt,
}
const isDays = (field: FilterField): field is keyof typeof MOMENTS => Object.hasOwn(MOMENTS, field)

function lastDaysTest(
  { today }: ProjectsBoot,
  field: keyof typeof MOMENTS,
  [days]: string[],
): Test | undefined {
  // Only the first value counts; 0 or something that's no number asks for nothing.
  if (!Number(days)) return
  // For 7 days on 2025-11-05 this is 2025-10-29T18:00:00.000Z, midnight of 30 October at +06:00.
  // Moments are compared as text, so they have to be in this same form.
  const since = startOfLastDays(today, Number(days))
  return item => MOMENTS[field](item) >= since
}

/**
 * The type takes in each field that no other test covers, so a new one doesn't compile until it
 * has a test.
 */
const FLAGS: Record<
  Exclude<FilterField, ValuedField | keyof typeof MOMENTS | 'due'>,
  (boot: ProjectsBoot) => Test
> = {
  subs: () => item => item.subs > 0,
  sub: () => item => !!item.parentId,
  blocked: () => item => !!item.blocked,
  blocking: () => item => !!item.blocking,
  following:
    ({ me }) =>
    item =>
      item.watchers.includes(me.id),
  links: () => item => item.links.length > 0,
}
