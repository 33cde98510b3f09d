/*
 * Puts items in one of the orders that a view can ask for. Comparators are chained with ||, so a
 * later one decides only where those before it give 0.
 */
import type { WorkSort } from '../../../model/projects/view'
import type { WorkItem } from '../../../model/projects/work'

/** A sorted copy. */
export const sortItems = (items: WorkItem[], sort: WorkSort) =>
  items.toSorted(ORDERS[sort] ?? ORDERS.priority)

type Order = (one: WorkItem, other: WorkItem) => number

const byText = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0)

/**
 * Priority 0 counts as 9 and so comes after 1 to 4.
 */
const urgentFirst: Order = (one, other) => (one.priority || 9) - (other.priority || 9)
/**
 * As text, '9999' comes after a date such as '2025-12-01', which puts undated items last.
 */
const dueFirst: Order = (one, other) => byText(one.due || '9999', other.due || '9999')
const newestFirst: Order = (one, other) => byText(other.createdAt, one.createdAt)

const ORDERS: Record<WorkSort, Order> = {
  priority: (one, other) => urgentFirst(one, other) || dueFirst(one, other) || newestFirst(one, other),
  due: (one, other) => dueFirst(one, other) || urgentFirst(one, other),
  updated: (one, other) => byText(other.updatedAt, one.updatedAt),
  created: newestFirst,
  manual: (one, other) => one.sort - other.sort || newestFirst(one, other),
}
