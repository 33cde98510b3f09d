import { isDeepStrictEqual } from 'node:util'
import { NO_RULES } from '../../../model/access'
import {
  type CompliancePermission,
  type CompliancePreset,
  complianceLevel,
  LEADS_LEVELS,
  type LeadsLevel,
  permissionsOf,
} from '../../../model/people/access-levels'
import type { Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { People } from '../people'
import { type KeptProfile, RoleProfiles } from './role-records'
import { joinRules } from './rules'

type Own = Pick<
  Person,
  'access' | 'abilities' | 'leads' | 'compliance' | 'profileId' | 'removedRole' | 'levelsBefore'
>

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

/** What is somebody's own, without the role of the company's that they are on, or that was removed under them. */
export function withoutRole(call: ReadCall, person: Own): Own {
  const role = person.profileId && call.records(RoleProfiles).get(person.profileId)
  return withoutRemoved(role ? { ...person, removedRole: levelsOnly(role) } : person)
}

export const levelsOnly = ({ leads, compliance }: Pick<KeptProfile, 'leads' | 'compliance'>) => ({
  ...NO_RULES,
  abilities: [],
  leads,
  compliance,
})

/** What was set otherwise for them since is their own. */
function withoutRemoved({ access, abilities, leads, compliance, removedRole, levelsBefore }: Own): Own {
  const ended = { profileId: '', removedRole: undefined, levelsBefore: undefined }
  if (!removedRole) return { access, abilities, leads, compliance, ...ended }
  const kept: Record<string, string> = removedRole.areas
  const areas = Object.entries(access.areas).filter(([area, level]) => kept[area] !== level)
  return {
    access: {
      areas: Object.fromEntries(areas),
      deny: access.deny.filter(fn => !removedRole.deny.includes(fn)),
    },
    abilities: abilities.filter(key => !removedRole.abilities.includes(key)),
    leads: leads === removedRole.leads ? lowerOf(leads, levelsBefore?.leads ?? 'Off') : leads,
    compliance: withoutLevel(compliance, removedRole.compliance, levelsBefore?.compliance),
    ...ended,
  }
}

/** Where single permissions were switched, the others are still the role's. */
export function withoutLevel(
  now: CompliancePermission[],
  level?: CompliancePreset,
  own: CompliancePermission[] = [],
) {
  if (!level || ![level, 'custom'].includes(complianceLevel(now))) return now
  return now.filter(key => own.includes(key) || !permissionsOf[level].includes(key))
}

const lowerOf = (one: LeadsLevel, other: LeadsLevel) =>
  LEADS_LEVELS.indexOf(one) < LEADS_LEVELS.indexOf(other) ? one : other

export function keepsRemovedRole(person: Own) {
  const { access, leads, compliance } = withoutRemoved(person)
  return !isDeepStrictEqual([access, leads, compliance], [person.access, person.leads, person.compliance])
}

/**
 * Earlier versions didn't note what somebody had before their role, and left them its levels after it: those end with their
 * next role.
 */
export function noteEarlierLevels(call: ChangeCall) {
  const people = call.records(People)
  const roles = new Map(
    call
      .records(RoleProfiles)
      .find()
      .map(role => [role.id, role]),
  )
  if (!roles.size) return
  for (const person of people.find()) {
    const { id, profileId, removedRole, levelsBefore, leads, compliance } = person
    if (removedRole || levelsBefore || (leads === 'Off' && !compliance.length)) continue
    const past = people.past(id).map(({ changes }) => changes)
    const last = past.findLast(changes => changes.profileId?.[0])?.profileId?.[0]
    const role = roles.get(profileId || last || '')
    const begin = past.findLastIndex(({ profileId }) => profileId?.[1] && !profileId[0])
    if (!role || begin < 0) continue
    const since = past.slice(begin)
    people.change(id, {
      ...(!profileId && { removedRole: levelsOnly(role) }),
      levelsBefore: {
        leads: since.find(changes => changes.leads)?.leads?.[0] ?? leads,
        compliance: since.find(changes => changes.compliance)?.compliance?.[0] ?? compliance,
      },
    })
  }
}
