import { isDeepStrictEqual } from 'node:util'
import { type AccessRules, NO_RULES } from '../../../model/access'
import type { Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { refuse } from '../../kernel/refusal'
import { BuiltinRules, RoleProfiles } from './role-records'

/** What a person may open and do beside their role: as their role or role profile says, and their own rules on top. */
export function rulesOf(call: ReadCall, { role, profileId, access }: Person): AccessRules {
  if (role === 'owner') return NO_RULES
  const { builtin, profiles } = rulesOfRoles(call)
  const base = profileId ? profiles.get(profileId) : builtin.get(role)
  return joinRules(base ?? NO_RULES, access)
}

/** Asked for each of thousands of people, to find who may do something. */
const rulesOfRoles = keptWhile([RoleProfiles, BuiltinRules], call => ({
  builtin: new Map<string, AccessRules>(
    call
      .records(BuiltinRules)
      .find()
      .map(rules => [rules.id, rules]),
  ),
  profiles: new Map(
    call
      .records(RoleProfiles)
      .find()
      .map(({ id, rules }) => [id, rules]),
  ),
}))

export const joinRules = (base: AccessRules, own: AccessRules): AccessRules => ({
  areas: { ...base.areas, ...own.areas },
  deny: [...new Set([...base.deny, ...own.deny])],
})

/** Rules are saved whole: an older screen would open again what another owner has just closed. */
export function checkRulesSeen({ areas, deny }: AccessRules, seen: AccessRules = { areas, deny }) {
  if (!isDeepStrictEqual(seen, { areas, deny }))
    refuse(
      'Another owner changed these rules while you had them open. Close this and open it again to see the newest.',
      'stale',
    )
}
