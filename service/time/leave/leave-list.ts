/*
 * Lists leave for its reader, either their own in one piece or that of others page by page. Both
 * ways put waiting requests before answered ones and turn records into views through listedViews.
 * A list of approved leave also gets the approved versions of leave whose change still waits, from
 * stillApproved. For a team, the cursor tells which of the two parts the next page continues.
 */
import type { Page } from '../../../model/page'
import type { LeaveListQuery, ListedLeave } from '../../../model/time/leave-request'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { asApproved, type Leave, Leaves, leaveDuring } from './leave-records'
import { leaveViews } from './leave-views'

/** What waits comes first, the soonest on top; then the newest. */
export const listLeave = (call: ReadCall, query: LeaveListQuery): Page<ListedLeave> =>
  query.scope === 'mine' ? { items: ownLeave(call, query) } : teamLeave(call, query)

/** By the status that its reader may know: an approval that can still be undone waits for them. */
function ownLeave(call: ReadCall, { status, ...query }: LeaveListQuery) {
  // The status is compared after the views are made, as a view can show another status than the
  // record.
  const seen = call
    .records(Leaves)
    .find({ ...wanted(query), personId: call.me.id }, { by: 'start', down: true })
    .map(listedViews(call, query))
    .filter(leave => !status || leave.status === status)
    .concat(status === 'approved' ? stillApproved(call, query, { personId: call.me.id }) : [])
  const waiting = seen.filter(leave => leave.status === 'pending').reverse()
  return [...waiting, ...seen.filter(leave => leave.status !== 'pending')]
}

/** Leads to the answered ones, which begin where the waiting ones end. */
const ANSWERED = 'answered:'

function teamLeave(call: ReadCall, query: LeaveListQuery): Page<ListedLeave> {
  const { status, personId, after = '', limit } = query
  // `all` holds two conditions on the same field, which one object couldn't: not the caller, and
  // the person asked for, if any.
  const where = {
    ...wanted(query),
    all: [{ personId: { not: call.me.id } }, { personId: personId || undefined }],
  }
  const leaves = call.seen(Leaves)
  const page = ({ items, next }: Page<Rec<Leave>>) => ({ items: items.map(listedViews(call, query)), next })

  const isAnswered = after.startsWith(ANSWERED)
  const waiting: Page<Rec<Leave>> =
    isAnswered || (status && status !== 'pending')
      ? { items: [] }
      : leaves.page({ where: { ...where, status: 'pending' }, by: 'start', after, limit })
  if (waiting.next || status === 'pending') return page(waiting)
  // The last page of waiting requests is filled up with the first answered ones. With a limit of
  // 20 and 3 waiting, it can hold 23.
  const answered = leaves.page({
    where: { ...where, status: status || { not: 'pending' } },
    by: 'start',
    down: true,
    after: isAnswered ? after.slice(ANSWERED.length) : undefined,
    limit,
  })
  const first = page({
    items: [...waiting.items, ...answered.items],
    next: answered.next && ANSWERED + answered.next,
  })
  // The approved versions have no cursor of their own, so they go on the first page only and come
  // on top of its limit.
  if (status !== 'approved' || after) return first
  return { ...first, items: [...stillApproved(call, query, { all: where.all }), ...first.items] }
}

/** What was approved holds while a change of it waits. */
function stillApproved(
  call: ReadCall,
  { typeId, from, to }: Pick<LeaveListQuery, 'typeId' | 'from' | 'to'>,
  whose: Where<Leave>,
) {
  // Looks at the dates that were approved, not at those of the change. The kind is compared
  // further down for the same reason, as the change may ask for another one.
  const { start, end } = leaveDuring(from, to)
  const where = { ...whose, status: 'pending', 'approved.start': start, 'approved.end': end }
  return call
    .seen(Leaves)
    .find(where)
    .flatMap(leave => asApproved(leave) ?? [])
    .filter(leave => !typeId || leave.typeId === typeId)
    .map(listedViews(call, { from, to }))
    .map(leave => ({ ...leave, canCancel: false }))
}

function listedViews(call: ReadCall, { from = '', to }: Pick<LeaveListQuery, 'from' | 'to'>) {
  const viewOf = leaveViews(call)
  return (leave: Rec<Leave>): ListedLeave => {
    const view = viewOf(leave)
    // For leave from 30 January to 3 February in a list of February, the view is made again for 1
    // to 3 February, and only its days are used. The dates shown stay whole.
    const start = leave.start < from ? from : leave.start
    const end = to && leave.end > to ? to : leave.end
    const isWhole = start === leave.start && end === leave.end
    return { ...view, daysWithin: isWhole ? view.days : viewOf({ ...leave, start, end }).days }
  }
}

/** Every leave that touches the days asked for. */
const wanted = ({ typeId, from, to }: Pick<LeaveListQuery, 'typeId' | 'from' | 'to'>) => ({
  ...leaveDuring(from, to),
  typeId: typeId || undefined,
})
