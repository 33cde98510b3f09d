import type { ReadCall } from '../../kernel/call'
import { actsAs } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { type Leave, Leaves } from './leave-records'

/** Who answers somebody's requests: their managers, else the People team and owners, else they themselves. */
export function approversOf(call: ReadCall, personId: string) {
  const managers = managersOf(call, personId)
  if (managers.length) return managers
  const others = everyone(call)
    .list.map(({ id }) => id)
    .filter(id => id !== personId)
  const admins = others.filter(id => decides(call, id, 'admin'))
  return admins.length ? admins : [personId]
}

/** Somebody's managers who can answer for their time. */
export function managersOf(call: ReadCall, personId: string) {
  const { managerId = '', otherManagerIds = [] } = everyone(call).byId.get(personId) ?? {}
  return [managerId, ...otherManagerIds].filter(id => id && decides(call, id, 'manager'))
}

function decides(call: ReadCall, id: string, least: 'manager' | 'admin') {
  const member = call.member(id)
  return Boolean(member?.signIn && actsAs(member, least, 'time'))
}

/** Requests that wait for the caller, the soonest first. */
export function waitingLeave(call: ReadCall): Rec<Leave>[] {
  return call
    .records(Leaves)
    .find({ status: 'pending' }, { by: 'start' })
    .filter(({ personId }) => approversOf(call, personId).includes(call.me.id))
}
