/*
 * Notes what a removed role gave somebody, so that it can be taken off later without touching what
 * is their own. keepingRole merges the role into the person's access and abilities, and records in
 * removedRole the areas, denials and abilities they lacked, with the role's two levels.
 * endingRemovedRole subtracts that record, and keepsRemovedRole tries the same subtraction to see
 * whether access or levels would change.
 */
import { isDeepStrictEqual } from 'node:util'
import { complianceLevel } from '../../../model/people/access-levels'
import type { Person } from '../../../model/people/person'
import type { KeptProfile } from './role-records'
import { joinRules } from './rules'

type Own = Pick<Person, 'access' | 'abilities' | 'leads' | 'compliance' | 'removedRole'>

/** What a role opened stays with its people when it is removed, marked as not their own: it ends with their next role. */
export function keepingRole(
  { access, abilities }: Own,
  { rules, caps, leads, compliance }: KeptProfile,
): Pick<Own, 'access' | 'abilities' | 'removedRole'> {
  const areas = Object.entries(rules.areas).filter(([area]) => !(area in access.areas))
  return {
    access: joinRules(rules, access),
    abilities: [...new Set([...caps, ...abilities])],
    removedRole: {
      areas: Object.fromEntries(areas),
      deny: rules.deny.filter(fn => !access.deny.includes(fn)),
      abilities: caps.filter(key => !abilities.includes(key)),
      leads,
      compliance,
    },
  }
}

/** What was set otherwise for them since is their own. */
export function endingRemovedRole({ access, abilities, leads, compliance, removedRole }: Own): Own {
  if (!removedRole) return { access, abilities, leads, compliance }
  const kept: Record<string, string> = removedRole.areas
  // An area goes only while its level is still the recorded one: recorded as 'lead' and since set
  // to 'off', it stays 'off' as their own.
  const areas = Object.entries(access.areas).filter(([area, level]) => kept[area] !== level)
  return {
    access: {
      areas: Object.fromEntries(areas),
      deny: access.deny.filter(fn => !removedRole.deny.includes(fn)),
    },
    abilities: abilities.filter(key => !removedRole.abilities.includes(key)),
    leads: leads === removedRole.leads ? 'Off' : leads,
    compliance: complianceLevel(compliance) === removedRole.compliance ? [] : compliance,
    removedRole: undefined,
  }
}

/**
 * Without a removedRole the values come back unchanged, so this is false.
 */
export function keepsRemovedRole(person: Own) {
  const { access, leads, compliance } = endingRemovedRole(person)
  return !isDeepStrictEqual([access, leads, compliance], [person.access, person.leads, person.compliance])
}
