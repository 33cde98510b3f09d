import { isDeepStrictEqual } from 'node:util'
import { type AccessRules, NO_RULES } from '../../../model/access'
import type { Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { BuiltinRules, RoleProfiles } from './role-records'

/** What a person may open and do beside their role: as their role or role profile says, and their own rules on top. */
export function rulesOf(call: ReadCall, { role, profileId, access }: Person): AccessRules {
  if (role === 'owner') return NO_RULES
  const base = profileId
    ? call.records(RoleProfiles).get(profileId)?.rules
    : call.records(BuiltinRules).get(role)
  return joinRules(base ?? NO_RULES, access)
}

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
