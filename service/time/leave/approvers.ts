import type { ReadCall } from '../../kernel/call'
import { actsAs } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { everyone, reachOf, withRole } from '../../people'
import { type Leave, Leaves } from './leave-records'

/** Who answers somebody's requests: their managers, else the People team and owners, else they themselves. */
export function approversOf(call: ReadCall, personId: string) {
  const managers = managersOf(call, personId)
  if (managers.length) return managers
  const admins = withRole(call, 'admin', 'time').filter(id => id !== personId)
  return admins.length ? admins : [personId]
}

/** Somebody's managers who can answer for their time. */
export function managersOf(call: ReadCall, personId: string) {
  const { managerId = '', otherManagerIds = [] } = everyone(call).byId.get(personId) ?? {}
  return [managerId, ...otherManagerIds].filter(id => {
    const member = call.member(id)
    return member?.signIn && actsAs(member, 'manager', 'time')
  })
}

/** Requests that wait for the caller, the soonest first. */
export function waitingLeave(call: ReadCall): Rec<Leave>[] {
  return call
    .records(Leaves)
    .find({ status: 'pending', personId: reachOf(call, 'time') }, { by: 'start' })
    .filter(({ personId }) => approversOf(call, personId).includes(call.me.id))
}
