import { type AccessArea, levelIn, outranks, type Role, raisedRole } from '../../model/access'
import type { ReadCall } from './call'
import type { Member } from './caller'
import type { InnerMethod } from './method'
import { refuse } from './refusal'

type RightsOf = Pick<Member, 'role' | 'access'>

export const roleIn = ({ role, access }: RightsOf, area?: AccessArea) =>
  raisedRole(role, area && access.areas[area])

/** Whether a person acts with this role or more in an area that is open to them, for reading unless told otherwise. */
export function actsAs(member: RightsOf, may: Role, area?: AccessArea, kind: InnerMethod['kind'] = 'read') {
  return isOpenTo(member, area, kind) && outranks(roleIn(member, area), may)
}

/** Whether a person may read in an area, or change what it holds, as far as its level says. */
export function isOpenTo(
  { role, access }: RightsOf,
  area: AccessArea | undefined,
  kind: InnerMethod['kind'],
) {
  if (!area || role === 'owner') return true
  const level = levelIn(access.areas, area)
  return level !== 'off' && (level !== 'view' || kind === 'read')
}

/** Refuses a method that is switched off for a person, or that their role doesn't reach. */
export function checkRights(member: Member, name: string, method: InnerMethod) {
  const sentence = obstacle(member, name, method)
  if (sentence) refuse(sentence, 'forbidden')
}

/** Whether a person may call a method, for what is offered to them or asked of them. */
export function mayCall(call: ReadCall, member: Member, name: string) {
  const method = call.modules.methods.get(name)
  return Boolean(method && method.kind !== 'outer' && !obstacle(member, name, method))
}

function obstacle(member: Member, name: string, method: InnerMethod) {
  const isDenied = member.role !== 'owner' && member.access.deny.includes(name)
  if (isDenied || !isOpenTo(member, method.area, method.kind))
    return 'An owner has switched this off for you. Ask them if you need it.'
  if (typeof method.may === 'string' && !outranks(roleIn(member, method.area), method.may))
    return "You don't have access to this. Ask an owner if you need it."
  return undefined
}
