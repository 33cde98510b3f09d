import type { WorkSort } from '../../../model/projects/view'
import type { WorkItem } from '../../../model/projects/work'

/** A sorted copy. */
export function sortItems(items: WorkItem[], sort: WorkSort) {
  const orders = ORDERS[sort] ?? ORDERS.priority
  return items.toSorted((one, other) => {
    for (const order of orders) {
      const difference = order(one, other)
      if (difference) return difference
    }
    return 0
  })
}

type Order = (one: WorkItem, other: WorkItem) => number

const byText = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0)

const urgentFirst: Order = (one, other) => (one.priority || 9) - (other.priority || 9)
const dueFirst: Order = (one, other) => byText(one.due || '9999', other.due || '9999')
const newestFirst: Order = (one, other) => byText(other.createdAt, one.createdAt)

const ORDERS: Record<WorkSort, Order[]> = {
  priority: [urgentFirst, dueFirst, newestFirst],
  due: [dueFirst, urgentFirst],
  updated: [(one, other) => byText(other.updatedAt, one.updatedAt)],
  created: [newestFirst],
  manual: [(one, other) => one.sort - other.sort, newestFirst],
}
