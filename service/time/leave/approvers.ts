import type { ReadCall } from '../../kernel/call'
import { everyone, keptWhileRoles, whoMay } from '../../people'
import { longAway } from './long-away'

/** What answers requests and questions about somebody's time: whoever may not call it is asked for none. */
type Answer = 'time.leave.decide' | 'time.fix.decide' | 'time.home.decide' | 'time.reviews.dismiss'

/**
 * Who answers somebody's requests: their managers, else the People team and owners, else they themselves. While all of their
 * managers are on leave for long, those who answer these managers' requests do so as well.
 */
export function approversOf(
  call: ReadCall,
  personId: string,
  answer: Answer,
  below: string[] = [],
): string[] {
  const managers = managersOf(call, personId, answer)
  if (managers.length) {
    const isCovered = longAway(call, managers).size < managers.length || below.includes(personId)
    const above = isCovered
      ? []
      : managers
          .flatMap(id => approversOf(call, id, answer, [...below, personId]))
          .filter(id => id !== personId)
    return [...new Set([...managers, ...above])]
  }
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
  if (!admins.includes(id)) return { in: withThoseLeftAlone(call, led, answer) }
  // an owner with nobody beside them answers their own
  const isAlone = role === 'owner' && admins.length === 1
  const asking = [...led, ...ledByNobody(call, answer).filter(one => one !== id || isAlone)]
  return { in: withThoseLeftAlone(call, asking, answer) }
}

/** With everybody whose managers are among these, and on leave for long. */
function withThoseLeftAlone(call: ReadCall, people: readonly string[], answer: Answer) {
  const { reports } = everyone(call)
  const able = new Set(whoMay(call, answer, 'manager'))
  const all = new Set(people)
  for (let added = people; added.length; ) {
    const away = longAway(
      call,
      added.filter(id => able.has(id) && reports.get(id)?.length),
    )
    added = [...away.keys()]
      .flatMap(id => reports.get(id) ?? [])
      .filter(id => {
        const managers = managersOf(call, id, answer)
        return id !== call.me.id && !all.has(id) && longAway(call, managers).size === managers.length
      })
    for (const id of added) all.add(id)
  }
  return [...all]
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
