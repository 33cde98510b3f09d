/*
 * Counts the items done within a span of time for the caller, and for the whole company if the
 * caller acts as a member in projects.
 */
import type { YearSummary } from '../../model/shell/year'
import type { ReadCall } from '../kernel/call'
import { actsAs } from '../kernel/rights'
import { Items } from './items/items'

/** How much work was done, by the caller and by everybody. */
export function workYear(
  call: ReadCall,
  closed: { from: string; to: string },
): Pick<YearSummary, 'you' | 'company'> {
  // Without an assignee the spread adds no condition, so everybody's items count.
  const count = (assigneeId?: string) =>
    call.records(Items).count({ closed, cat: 'done', ...(assigneeId && { assigneeId }) })
  return {
    you: { items: count(call.me.id) },
    ...(actsAs(call.me, 'member', 'projects') && { company: { items: count() } }),
  }
}
