import type { AccessRules } from '../../../model/access'
import type { RoleProfile } from '../../../model/people/access-page'
import { kind } from '../../kernel/store/kind'

export type KeptProfile = Omit<RoleProfile, 'id' | 'people' | 'rev'>

export const RoleProfiles = kind<KeptProfile>('role_profile', {
  area: 'people',
  history: true,
  opens: ['baseRole', 'leads', 'compliance', 'caps', 'rules'],
})

/** What everybody on a built-in role may open; the record has the role's name as its id. */
export const BuiltinRules = kind<AccessRules>('builtin_role', {
  area: 'people',
  history: true,
  opens: ['areas', 'deny'],
})
