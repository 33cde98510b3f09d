import type { AccessArea, Role } from '../../../model/access'
import type { ReadCall } from '../../kernel/call'
import { Details } from '../../kernel/company-details'
import { keptWhile } from '../../kernel/kept-while'
import { actsAs } from '../../kernel/rights'
import { everyone } from '../everyone'
import { People } from '../people'
import { BuiltinRules, RoleProfiles } from './role-records'
import { rulesOf } from './rules'

/** What people's rights follow from. */
export const RIGHTS_FROM = [People, RoleProfiles, BuiltinRules, Details]

/** Keeps what is found by people's rights, for each thing it is asked by, until one of those may have changed. */
export function keptWhileRoles<Asked extends (string | undefined)[], T>(
  read: (call: ReadCall, ...asked: Asked) => T,
) {
  const found = keptWhile(RIGHTS_FROM, () => new Map<string, T>())
  return (call: ReadCall, ...asked: Asked) => {
    const known = found(call)
    const key = asked.join(' ')
    const answer = known.has(key) ? (known.get(key) as T) : read(call, ...asked)
    known.set(key, answer)
    return answer
  }
}

/** Ids of everybody whose role is at least this one, also of those who have it in one area alone; to change something there, if asked. */
export const withRole = keptWhileRoles(
  (call, least: Role, area?: AccessArea, does: 'read' | 'change' = 'read'): readonly string[] =>
    everyone(call)
      .list.filter(
        person =>
          person.signIn && actsAs({ role: person.role, access: rulesOf(call, person) }, least, area, does),
      )
      .map(({ id }) => id),
)
