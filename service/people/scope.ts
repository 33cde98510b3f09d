import type { AccessArea } from '../../model/access'
import type { Scope } from '../../model/people/profile-fields'
import type { ReadCall } from '../kernel/call'
import { actsAs } from '../kernel/rights'
import { withRole } from './access/with-role'
import { type Everyone, everyone, managersOf } from './everyone'

/**
 * How much the caller may see of a person, in one area of the product. Every answer about people is cut by this
 * one rule: what a colleague may not see never leaves the service.
 */
export const scopeOf = (call: ReadCall, person: string, area?: AccessArea) => scopes(call, area)(person)

/** The same for many people at once. */
export function scopes(call: ReadCall, area: AccessArea = 'people'): (person: string) => Scope {
  // nobody but an owner decides on themselves: to a People admin their own record is that of anybody
  if (isPeopleAdmin(call, area))
    return person => (person === call.me.id && call.me.role !== 'owner' ? 'self' : 'all')
  const { byId } = everyone(call)
  const leads = actsAs(call.me, 'manager', area)
  return person => {
    if (person === call.me.id) return 'self'
    return leads && isLedBy(byId, person, call.me.id) ? 'manager' : 'directory'
  }
}

/**
 * Whose records the caller reaches in one area, as a condition for `find` and `page`: everybody's without one, else their
 * own and those of whom they answer for.
 */
export function reachOf(call: ReadCall, area: AccessArea = 'people'): { in: string[] } | undefined {
  if (isPeopleAdmin(call, area)) return undefined
  const { id } = call.me
  return { in: actsAs(call.me, 'manager', area) ? teamOf(call, id) : [id] }
}

/** Somebody and all who report to them, also through others, whatever their role is. */
export function teamOf(call: ReadCall, lead: string) {
  const { reports } = everyone(call)
  const team = new Set([lead])
  // grows while it is walked; a circle ends where it began
  for (const id of team) for (const below of reports.get(id) ?? []) team.add(below)
  return [...team]
}

/** The other way round: who reaches the records of these people. */
export function seeing(call: ReadCall, people: Iterable<string>, area: AccessArea) {
  const { byId } = everyone(call)
  const reaching = new Set(people)
  // grows while it is walked; a circle ends where it began
  for (const id of reaching) for (const above of managersOf(byId.get(id))) reaching.add(above)
  for (const id of withRole(call, 'admin', area)) reaching.add(id)
  return reaching
}

/** Where the area is closed to somebody, nothing in it is open to them but what is their own. */
export const isPeopleAdmin = (call: ReadCall, area: AccessArea = 'people') => actsAs(call.me, 'admin', area)

/** Whether somebody reports to a manager, directly or through others. */
export function isLedBy(byId: Everyone['byId'], person: string, manager: string) {
  const seen = new Set([person])
  // grows while it is walked; a circle ends where it began
  for (const id of seen)
    for (const above of managersOf(byId.get(id))) {
      if (above === manager) return true
      seen.add(above)
    }
  return false
}
