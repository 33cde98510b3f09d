import type { ReadCall } from '../../kernel/call'
import { actsAs } from '../../kernel/rights'
import { everyone, keptWhileRoles, withRole } from '../../people'

/** Who answers somebody's requests: their managers, else the People team and owners, else they themselves. */
export function approversOf(call: ReadCall, personId: string) {
  const managers = managersOf(call, personId)
  if (managers.length) return managers
  const admins = withRole(call, 'admin', 'time', 'change').filter(id => id !== personId)
  return admins.length ? admins : [personId]
}

/** Somebody's managers who can answer for their time. */
export function managersOf(call: ReadCall, personId: string) {
  const { managerId = '', otherManagerIds = [] } = everyone(call).byId.get(personId) ?? {}
  return [managerId, ...otherManagerIds].filter(id => {
    const member = call.member(id)
    return member?.signIn && actsAs(member, 'manager', 'time', 'change')
  })
}

/** The people whose requests wait for the caller, as a condition on records: `approversOf` from the other side. */
export function askingMe(call: ReadCall) {
  const led = ledByMe(call)
  if (!actsAs(call.me, 'admin', 'time', 'change')) return { in: led }
  // an owner with nobody beside them answers their own
  const isAlone = call.me.role === 'owner' && withRole(call, 'admin', 'time', 'change').length === 1
  return { in: [...led, ...ledByNobody(call).filter(id => id !== call.me.id || isAlone)] }
}

/** Whose time the caller answers for as one of their managers, not through others. */
export const ledByMe = (call: ReadCall) =>
  actsAs(call.me, 'manager', 'time', 'change') ? (everyone(call).reports.get(call.me.id) ?? []) : []

/** People without a manager who can answer for their time. */
const ledByNobody = keptWhileRoles(call => {
  const managers = new Set(withRole(call, 'manager', 'time', 'change'))
  return everyone(call)
    .ever.filter(
      ({ managerId, otherManagerIds }) => ![managerId, ...otherManagerIds].some(id => managers.has(id)),
    )
    .map(({ id }) => id)
})
