import type { ReadCall } from '../../kernel/call'
import { everyone, keptWhileRoles, whoMay } from '../../people'

/** What answers requests and questions about somebody's time: whoever may not call it is asked for none. */
type Answer = 'time.leave.decide' | 'time.fix.decide' | 'time.home.decide' | 'time.reviews.dismiss'

/** Who answers somebody's requests: their managers, else the People team and owners, else they themselves. */
export function approversOf(call: ReadCall, personId: string, answer: Answer) {
  const managers = managersOf(call, personId, answer)
  if (managers.length) return managers
  const admins = whoMay(call, answer, 'admin').filter(id => id !== personId)
  return admins.length ? admins : [personId]
}

/** Somebody's managers who can answer for their time. */
export function managersOf(call: ReadCall, personId: string, answer: Answer) {
  const { managerId = '', otherManagerIds = [] } = everyone(call).byId.get(personId) ?? {}
  const able = whoMay(call, answer, 'manager')
  return [managerId, ...otherManagerIds].filter(id => able.includes(id))
}

/** The people whose requests wait for the caller, as a condition on records: `approversOf` from the other side. */
export function askingMe(call: ReadCall, answer: Answer) {
  const { id, role } = call.me
  const led = ledByMe(call, answer)
  const admins = whoMay(call, answer, 'admin')
  if (!admins.includes(id)) return { in: led }
  // an owner with nobody beside them answers their own
  const isAlone = role === 'owner' && admins.length === 1
  return { in: [...led, ...ledByNobody(call, answer).filter(one => one !== id || isAlone)] }
}

/** Whose time the caller answers for as one of their managers, not through others. */
export const ledByMe = (call: ReadCall, answer: Answer) =>
  whoMay(call, answer, 'manager').includes(call.me.id) ? (everyone(call).reports.get(call.me.id) ?? []) : []

/** People without a manager who can answer for their time. */
const ledByNobody = keptWhileRoles((call, answer: Answer) => {
  const managers = new Set(whoMay(call, answer, 'manager'))
  return everyone(call)
    .ever.filter(
      ({ managerId, otherManagerIds }) => ![managerId, ...otherManagerIds].some(id => managers.has(id)),
    )
    .map(({ id }) => id)
})
