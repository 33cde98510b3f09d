import type { Page } from '../../../model/page'
import type { LeaveListQuery, LeaveRequest } from '../../../model/time/leave-request'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { type Leave, Leaves, leaveDuring } from './leave-records'
import { leaveViews } from './leave-views'

/** What waits comes first, the soonest on top; then the newest. */
export const listLeave = (call: ReadCall, query: LeaveListQuery): Page<LeaveRequest> =>
  query.scope === 'mine' ? { items: ownLeave(call, query) } : teamLeave(call, query)

/** By the status that its reader may know: an approval that can still be undone waits for them. */
function ownLeave(call: ReadCall, { status, ...query }: LeaveListQuery) {
  const seen = call
    .records(Leaves)
    .find({ ...wanted(query), personId: call.me.id }, { by: 'start', down: true })
    .map(leaveViews(call))
    .filter(leave => !status || leave.status === status)
  const waiting = seen.filter(leave => leave.status === 'pending').reverse()
  return [...waiting, ...seen.filter(leave => leave.status !== 'pending')]
}

/** Leads to the answered ones, which begin where the waiting ones end. */
const ANSWERED = 'answered:'

function teamLeave(call: ReadCall, query: LeaveListQuery): Page<LeaveRequest> {
  const { status, personId, after = '', limit } = query
  const where = {
    ...wanted(query),
    all: [{ personId: { not: call.me.id } }, { personId: personId || undefined }],
  }
  const leaves = call.seen(Leaves)
  const page = ({ items, next }: Page<Rec<Leave>>) => ({ items: items.map(leaveViews(call)), next })

  const isAnswered = after.startsWith(ANSWERED)
  const waiting: Page<Rec<Leave>> =
    isAnswered || (status && status !== 'pending')
      ? { items: [] }
      : leaves.page({ where: { ...where, status: 'pending' }, by: 'start', after, limit })
  if (waiting.next || status === 'pending') return page(waiting)
  const answered = leaves.page({
    where: { ...where, status: status || { not: 'pending' } },
    by: 'start',
    down: true,
    after: isAnswered ? after.slice(ANSWERED.length) : undefined,
    limit,
  })
  return page({
    items: [...waiting.items, ...answered.items],
    next: answered.next && ANSWERED + answered.next,
  })
}

/** Every leave that touches the days asked for. */
const wanted = ({ typeId, from, to }: Pick<LeaveListQuery, 'typeId' | 'from' | 'to'>) => ({
  ...leaveDuring(from, to),
  typeId: typeId || undefined,
})
