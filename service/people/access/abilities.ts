import { outranks } from '../../../model/access'
import type { ReadCall } from '../../kernel/call'
import { People } from '../people'
import { RoleProfiles } from './role-records'

/** Whether the caller may do something that a module lists in its `abilities`. */
export function hasAbility(call: ReadCall, key: string) {
  if (outranks(call.me.role, 'admin')) return true
  const { abilities } = call.records(People).need(call.me.id)
  return abilities.includes(key) || Boolean(roleProfileOf(call, call.me.id)?.caps.includes(key))
}

/** The company's own role that somebody is on, if any. */
export function roleProfileOf(call: ReadCall, person: string) {
  const { profileId } = call.records(People).need(person)
  return profileId ? call.records(RoleProfiles).get(profileId) : undefined
}
