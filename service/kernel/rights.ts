import { type AccessArea, outranks, type Role } from '../../model/access'
import type { Member } from './caller'
import type { InnerMethod } from './method'
import { refuse } from './refusal'

const RAISED: Partial<Record<string, Role>> = { lead: 'manager', admin: 'admin' }

/** The role a person acts with in an area: a level there can raise it, never lower it. */
export function roleIn({ role, access }: Member, area?: AccessArea): Role {
  const raised = area && RAISED[access.areas[area] ?? '']
  return raised && outranks(raised, role) ? raised : role
}

/** Refuses a method that is switched off for a person, or that their role doesn't reach. */
export function checkRights(member: Member, name: string, method: InnerMethod) {
  if (member.role !== 'owner' && isSwitchedOff(member, name, method))
    refuse('An owner has switched this off for you. Ask them if you need it.', 'forbidden')
  if (typeof method.may === 'string' && !outranks(roleIn(member, method.area), method.may))
    refuse('You don’t have access to this. Ask an owner if you need it.', 'forbidden')
}

function isSwitchedOff({ access }: Member, name: string, { area, kind }: InnerMethod) {
  if (access.deny.includes(name)) return true
  if (!area) return false
  // The books are closed to everyone but owners until somebody opens them.
  const level = access.areas[area] ?? (area === 'accounting' ? 'off' : undefined)
  return level === 'off' || (level === 'view' && kind !== 'read')
}
