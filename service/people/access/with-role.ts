import type { AccessArea, Role } from '../../../model/access'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { actsAs } from '../../kernel/rights'
import { everyone } from '../everyone'
import { People } from '../people'
import { BuiltinRules, RoleProfiles } from './role-records'
import { rulesOf } from './rules'

/** Ids of everybody whose role is at least this one, also of those who have it in one area alone; to change something there, if asked. */
export function withRole(call: ReadCall, least: Role, area?: AccessArea, does: 'read' | 'change' = 'read') {
  const known = foundByRole(call)
  const key = `${least} ${area} ${does}`
  const ids = known.get(key) ?? findWithRole(call, least, area, does)
  known.set(key, ids)
  return [...ids]
}

/** Keeps what was found by people's roles until one of those may have changed. */
export const keptWhileRoles = <T>(read: (call: ReadCall) => T) =>
  keptWhile([People, RoleProfiles, BuiltinRules], read)

const foundByRole = keptWhileRoles(() => new Map<string, readonly string[]>())

const findWithRole = (
  call: ReadCall,
  least: Role,
  area: AccessArea | undefined,
  does: 'read' | 'change',
): readonly string[] =>
  everyone(call)
    .list.filter(
      person =>
        person.signIn && actsAs({ role: person.role, access: rulesOf(call, person) }, least, area, does),
    )
    .map(({ id }) => id)

export const peopleAdmins = (call: ReadCall) => withRole(call, 'admin', 'people')
