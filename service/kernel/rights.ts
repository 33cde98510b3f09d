import { type AccessArea, levelIn, outranks, type Role, raisedRole } from '../../model/access'
import type { Member } from './caller'
import type { InnerMethod } from './method'
import { refuse } from './refusal'

export const roleIn = ({ role, access }: Member, area?: AccessArea) =>
  raisedRole(role, area && access.areas[area])

/** Whether a person acts with this role or more in an area that is open to them. */
export function actsAs(member: Member, may: Role, area?: AccessArea) {
  const isClosed = area && member.role !== 'owner' && levelIn(member.access.areas, area) === 'off'
  return !isClosed && outranks(roleIn(member, area), may)
}

/** Refuses a method that is switched off for a person, or that their role doesn't reach. */
export function checkRights(member: Member, name: string, method: InnerMethod) {
  if (member.role !== 'owner' && isSwitchedOff(member, name, method))
    refuse('An owner has switched this off for you. Ask them if you need it.', 'forbidden')
  if (typeof method.may === 'string' && !outranks(roleIn(member, method.area), method.may))
    refuse("You don't have access to this. Ask an owner if you need it.", 'forbidden')
}

function isSwitchedOff({ access }: Member, name: string, { area, kind }: InnerMethod) {
  if (access.deny.includes(name)) return true
  if (!area) return false
  const level = levelIn(access.areas, area)
  return level === 'off' || (level === 'view' && kind !== 'read')
}
