import type { LeaveListQuery, LeaveRequest } from '../../../model/time/leave-request'
import type { ReadCall } from '../../kernel/call'
import { answersFor } from '../rights'
import { Leaves } from './leave-records'
import { leaveViews } from './leave-views'

/** What waits comes first, the soonest on top; then the newest. */
export function listLeave(call: ReadCall, query: LeaveListQuery): LeaveRequest[] {
  const { scope, status, typeId, from, to, personId } = query
  const wanted = {
    personId: scope === 'mine' ? call.me.id : personId || undefined,
    typeId: typeId || undefined,
    // every leave that touches the days asked for
    start: to ? { to } : undefined,
    end: from ? { from } : undefined,
  }
  const seen = call
    .records(Leaves)
    .find(wanted, { by: 'start', down: true })
    .filter(leave => scope === 'mine' || answersFor(call, leave.personId))
    .map(leaveViews(call))
    .filter(leave => !status || leave.status === status)
  const waiting = seen.filter(leave => leave.status === 'pending').reverse()
  return [...waiting, ...seen.filter(leave => leave.status !== 'pending')]
}
