/*
 * Keeps the company's own roles and puts people on them or takes them off. saveProfile and
 * applyRole both write people through putOnProfile: the first for those already on the role, the
 * second for those who may come from another. removeProfile clears their profileId and stores what
 * keepingRole returns. Built-in roles go through setRole instead, and saveBuiltinRules stores
 * their rules.
 */
import { type AccessRules, NO_RULES, ROLES, type Role } from '../../../model/access'
import { complianceLevel, permissionsOf } from '../../../model/people/access-levels'
import type { RoleProfileDraft, RoleSetup } from '../../../model/people/access-page'
import type { Person } from '../../../model/people/person'
import { normText, plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { ownPart, type Rec } from '../../kernel/store/kind'
import { everyone } from '../everyone'
import { leftWith } from '../leaving/hand-over'
import { People } from '../people'
import { setRole } from './access'
import { keepingRole, withoutLevel, withoutRole } from './earlier-role'
import { BuiltinRules, type KeptProfile, RoleProfiles } from './role-records'
import { checkRulesSeen } from './rules'
import { checkMayDecideOn } from './standing'

export function roleSetup(call: ReadCall): RoleSetup {
  const { list } = everyone(call)
  const profiles = call.records(RoleProfiles).find()
  const builtins = call.records(BuiltinRules).find()
  return {
    profiles: profiles.map(profile => ({
      ...ownPart(profile),
      rev: profile.rev,
      people: list.filter(({ profileId }) => profileId === profile.id).length,
    })),
    caps: call.modules.list.flatMap(module => module.abilities ?? []),
    builtins: builtins.map(({ id, areas, deny }) => ({ role: id as Role, rules: { areas, deny } })),
  }
}

/** The company's own role that somebody is on, if any. */
export function roleProfileOf(call: ReadCall, person: string) {
  const { profileId } = call.records(People).need(person)
  return profileId ? call.records(RoleProfiles).get(profileId) : undefined
}

/** Saves a role of the company's own; whoever is on it follows, save for what was set for them alone. */
export function saveProfile(call: ChangeCall, { id, rev, ...draft }: RoleProfileDraft) {
  const profiles = call.records(RoleProfiles)
  // A role may keep its own name, as its id is left out of the comparison; a new one has no id and
  // is compared with them all.
  if (profiles.find().some(other => other.id !== id && normText(other.name) === normText(draft.name)))
    refuse(`There is already a role called ${draft.name}.`)
  // A role based on guest is stored with both levels off whatever the draft says, in line with
  // leadsChange, which refuses leads to guests.
  const profile: KeptProfile =
    draft.baseRole === 'guest' ? { ...draft, leads: 'Off', compliance: 'off' } : draft
  if (!id) return void profiles.add(profile)

  // The levels from before the save tell who follows: if the role goes from 'Off' to 'Caller',
  // somebody at 'Off' moves along, while somebody at another level keeps theirs. On a guest role
  // everybody follows.
  const before = profiles.need(id)
  const isOutside = profile.baseRole === 'guest'
  profiles.save({ ...before, ...profile, rev: rev ?? before.rev })
  for (const person of call.records(People).find({ profileId: id }))
    putOnProfile(
      call,
      person,
      { id, ...profile },
      {
        leads: isOutside || person.leads === before.leads,
        compliance:
          isOutside || complianceLevel(person.compliance) === before.compliance
            ? permissionsOf[profile.compliance]
            : withoutLevel(person.compliance, before.compliance, [
                ...permissionsOf[profile.compliance],
                ...(person.levelsBefore?.compliance ?? []),
              ]),
      },
    )
}

/** Its people keep the access they had, until they get another role. */
export function removeProfile(call: ChangeCall, id: string) {
  const role = call.records(RoleProfiles).need(id)
  const people = call.records(People)
  // Listed before the loop empties profileId, because the event at the end still needs to name
  // these people.
  const having = people.find({ profileId: id })
  for (const person of having) people.change(person.id, { profileId: '', ...keepingRole(person, role) })
  call.records(RoleProfiles).remove(id)
  call.tell('role.removed', { role: id, people: having.map(person => person.id) })
}

/** Gives people a role profile, or a built-in role written as "role:member"; answers what the owner should know. */
export function applyRole(call: ChangeCall, ids: string[], target: string) {
  const people = ids.map(id => call.records(People).need(id))
  // Everybody is checked before the first person is changed, so one owner among the ids, or the
  // caller's own id, refuses the whole request.
  for (const person of people) {
    checkMayDecideOn(call, person)
    if (person.role === 'owner') refuse(`${person.name} is an owner. Owners are changed one at a time.`)
  }
  // "role:member" matches 'member'; a target that matches no built-in role is looked up as a
  // profile id below.
  const role = ROLES.find(role => target === `role:${role}`)
  if (role === 'owner') refuse('Owners are made one at a time.')
  if (role) {
    for (const id of ids) setRole(call, id, role)
    return []
  }
  const profile = call.records(RoleProfiles).need(target)
  // Only people with a message add to the answer: of three people, one of whom has open leads on a
  // role without leads, one sentence comes back.
  return people.flatMap(person => putOnProfile(call, person, profile) ?? [])
}

/**
 * Without follows, both levels come from the role, as when applyRole gives it; saveProfile passes
 * its own to spare what was set for one person.
 */
function putOnProfile(
  call: ChangeCall,
  person: Rec<Person>,
  { id, baseRole, leads, compliance }: KeptProfile & { id: string },
  follows = { leads: true, compliance: permissionsOf[compliance] },
) {
  const open = leads === 'Off' ? leftWith(call, person.id, 'leads') : 0
  // False for somebody already on this role, so saving it again leaves their levelsBefore as it
  // was.
  const own = person.profileId !== id && withoutRole(call, person)
  // The role's values are spread after own and so win over it, while levelsBefore keeps the levels
  // withoutRole returned.
  call.records(People).change(person.id, {
    ...(own && { ...own, levelsBefore: { leads: own.leads, compliance: own.compliance } }),
    role: baseRole,
    profileId: id,
    // whoever has open leads goes on with those
    leads: !follows.leads ? person.leads : open ? 'Caller' : leads,
    compliance: follows.compliance,
  })
  call.tell('person.ranked', { person: person.id })
  return open
    ? `${person.name} keeps Leads until their ${plural(open, 'open lead')} ${open === 1 ? 'is' : 'are'} handed on.`
    : undefined
}

export function saveBuiltinRules(call: ChangeCall, role: Role, rules: AccessRules, seen?: AccessRules) {
  const builtins = call.records(BuiltinRules)
  const before = builtins.get(role)
  // A role without a record counts as NO_RULES, so a caller who saw none passes; without seen the
  // check compares the rules with themselves and passes too.
  checkRulesSeen(before ?? NO_RULES, seen)
  if (before) builtins.change(role, rules)
  else builtins.add({ id: role, ...rules })
}
