/*
 * Names the fields a condition can ask about and the values offered for dates and days. A field's
 * `kind` decides which words `opWords` puts before its values, and `isFilterField` keeps unknown
 * fields out when conditions are read from an address.
 */
import type { FilterField } from '../../../model/projects/view'

interface FieldTraits {
  name: string
  kind: 'multi' | 'labels' | 'date' | 'days' | 'flag'
  /** offered only to the company's staff */
  staff?: boolean
}

/** In the order in which they're offered. */
export const FILTER_FIELDS: Record<FilterField, FieldTraits> = {
  status: { name: 'Status', kind: 'multi' },
  assignee: { name: 'Assignee', kind: 'multi' },
  priority: { name: 'Priority', kind: 'multi' },
  labels: { name: 'Labels', kind: 'labels' },
  project: { name: 'Project', kind: 'multi', staff: true },
  milestone: { name: 'Milestone', kind: 'multi', staff: true },
  team: { name: 'Team', kind: 'multi' },
  creator: { name: 'Made by', kind: 'multi' },
  due: { name: 'Due date', kind: 'date' },
  created: { name: 'Created', kind: 'days' },
  updated: { name: 'Updated', kind: 'days' },
  completed: { name: 'Finished', kind: 'days' },
  subs: { name: 'Has sub-items', kind: 'flag' },
  sub: { name: 'Is a sub-item', kind: 'flag' },
  blocked: { name: 'Blocked', kind: 'flag' },
  blocking: { name: 'Blocking others', kind: 'flag' },
  following: { name: 'I follow it', kind: 'flag' },
  links: { name: 'Has links', kind: 'flag' },
}

/**
 * `Object.hasOwn` matters here: with `in`, inherited names such as `constructor` would pass as
 * fields.
 */
export const isFilterField = (text: unknown): text is FilterField =>
  typeof text === 'string' && Object.hasOwn(FILTER_FIELDS, text)

/**
 * The keys are values of `due` conditions, and `matchDue` has to know each of them. `before:` and
 * `after:` with a day come on top.
 */
export const DUE_PRESETS: Record<string, string> = {
  overdue: 'Overdue',
  today: 'Today',
  week: 'This week',
  next7: 'Next 7 days',
  none: 'No date',
  any: 'Has a date',
}

/** So many last days. */
export const DAY_PRESETS = [1, 3, 7, 14, 30, 90]
