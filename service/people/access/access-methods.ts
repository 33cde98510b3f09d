/*
 * Ties the name of each access method to who may call it, what it takes and what it runs. Changes
 * to one person's Leads, rules or Compliance are given as functions of what that person has now,
 * which changeAccess and setCompliance apply. Saving or removing a role, or setting the rules of a
 * built-in one, answers with the role setup read after the change, so the caller needs no second
 * request to see it.
 */
import { z } from 'zod'
import { ACCESS_AREAS, AREA_LEVELS, ROLES } from '../../../model/access'
import {
  COMPLIANCE_PERMISSIONS,
  COMPLIANCE_PRESETS,
  LEADS_LEVELS,
  permissionsOf,
} from '../../../model/people/access-levels'
import { PROFILE_COLORS } from '../../../model/people/access-page'
import type { AccessMethods } from '../../../model/people/methods'
import { as, flag, id, listOf, optional, person, text } from '../../kernel/arguments'
import { danger, type MethodsOf, read } from '../../kernel/method'
import {
  accessList,
  changeAccess,
  closeSignIn,
  handOverFoundership,
  openSignIn,
  setCompliance,
  setRole,
} from './access'
import { leadsChange } from './leads'
import { applyRole, removeProfile, roleSetup, saveBuiltinRules, saveProfile } from './role-profiles'
import { checkRulesSeen } from './rules'
import { accessSections } from './sections'

/**
 * The keys are taken from the list of permissions, so one added there is accepted here too.
 */
const PERMISSION = z.enum(COMPLIANCE_PERMISSIONS.map(({ key }) => key))
/**
 * A plain record with these keys would demand a level for every area; partialRecord lets rules
 * name just some. So areas of { people: 'off' } pass, while { people: 'owner' } does not.
 */
const RULES = z.object({
  areas: z.partialRecord(z.enum(ACCESS_AREAS), z.enum(AREA_LEVELS).exclude(['owner'])),
  deny: z.array(z.string().max(80)).max(2000),
})
/**
 * Without an id the draft makes a new role. The rev says which state of a role the caller had
 * open, so that a save from an older one can be refused. The name is trimmed before it is
 * measured: " a " counts as one character and is too short.
 */
const PROFILE = z.object({
  id: z.string().max(40).optional(),
  name: z.string().trim().min(2).max(40),
  about: z.string().trim().max(300),
  color: z.enum(PROFILE_COLORS),
  baseRole: z.enum(ROLES).exclude(['owner']),
  leads: z.enum(LEADS_LEVELS),
  compliance: z.enum(COMPLIANCE_PRESETS),
  caps: z.array(z.string().max(60)).max(100),
  rules: RULES,
  rev: z.int().optional(),
})

/** Who may do what is for owners to say. It holds from the next call of whoever it is about. */
export const accessMethods: MethodsOf<AccessMethods> = {
  'people.access': read({ title: 'See who may do what', may: 'owner', takes: [], run: accessList }),
  'people.access.actions': read({
    title: 'Name the sections and their actions',
    may: 'guest',
    takes: [],
    run: call => ({ areas: accessSections(call) }),
  }),
  'people.access.perms': read({
    title: 'Name what can be done in Compliance',
    may: 'owner',
    takes: [],
    run: () => COMPLIANCE_PERMISSIONS.map(({ key, label, does }) => [key, label, does]),
  }),
  'people.setRole': danger({
    title: "Change somebody's role",
    may: 'owner',
    takes: [person('person'), as('role', z.enum(ROLES))],
    run: setRole,
  }),
  'people.access.leads': danger({
    title: 'Open or close Leads for somebody',
    may: 'owner',
    takes: [person('person'), as('level', z.enum(['', ...LEADS_LEVELS]))],
    // An empty level is falsy and becomes 'Off', so both ways of writing it close Leads.
    run: (call, id, level) => changeAccess(call, id, person => leadsChange(call, person, level || 'Off')),
  }),
  'people.access.rules': danger({
    title: 'Set what somebody can open and do',
    may: 'owner',
    takes: [person('person'), as('rules', RULES), optional(as('rules seen', RULES))],
    run: (call, id, access, seen) =>
      changeAccess(call, id, person => {
        // Compares the rules the caller had on screen with those the person has at the time of the
        // change. It has to come before the return, as a refusal must stop the new rules from
        // being handed on.
        checkRulesSeen(person.access, seen)
        return { access }
      }),
  }),
  'people.founder.handover': danger({
    title: 'Make another owner the founder',
    may: 'owner',
    takes: [person('person'), text('name')],
    run: handOverFoundership,
  }),
  'legacy:apiTeamLink': danger({
    title: "Switch somebody's sign-in on",
    may: { area: 'people', role: 'admin' },
    takes: [person('person')],
    run: openSignIn,
  }),
  'legacy:apiTeamOff': danger({
    title: "Switch somebody's sign-in off",
    may: 'owner',
    takes: [person('person')],
    run: closeSignIn,
  }),
  'legacy:apiKxAccessSet': danger({
    title: 'Open or close Compliance for somebody',
    may: 'owner',
    takes: [person('person'), flag('on')],
    // Switching on leaves whoever has permissions already with just those, and gives L1 to
    // somebody with none. Switching on twice therefore doesn't undo a set picked by hand.
    run: (call, id, on) =>
      setCompliance(call, id, now => (on ? (now.length ? now : permissionsOf.L1) : permissionsOf.off)),
  }),
  'legacy:apiKxPermsSet': danger({
    title: 'Set what somebody does in Compliance',
    may: 'owner',
    takes: [
      person('person'),
      as(
        'change',
        z.union([
          z.object({ preset: z.enum(COMPLIANCE_PRESETS).exclude(['off']) }),
          z.object({ perm: PERMISSION, on: z.boolean() }),
        ]),
      ),
    ],
    run: (call, id, change) =>
      setCompliance(call, id, now => {
        // A preset replaces the whole set, whatever was picked one by one before.
        if ('preset' in change) return permissionsOf[change.preset]
        // The permission is taken out first and, if it is on, added at the end. That way it can't
        // be there twice: payroll switched on for upload and payroll gives the same two.
        const others = now.filter(key => key !== change.perm)
        return change.on ? [...others, change.perm] : others
      }),
  }),

  'people.profiles': read({
    title: "See the company's roles",
    may: 'owner',
    takes: [],
    run: roleSetup,
  }),
  'people.profile.save': danger({
    title: 'Make or change a role',
    may: 'owner',
    takes: [as('role', PROFILE)],
    run(call, profile) {
      // Has to come before roleSetup, so that the answer holds the saved role with its id and rev.
      saveProfile(call, profile)
      return roleSetup(call)
    },
  }),
  'people.profile.delete': danger({
    title: 'Remove a role',
    may: 'owner',
    takes: [id('role')],
    run(call, id) {
      removeProfile(call, id)
      return roleSetup(call)
    },
  }),
  'people.profile.apply': danger({
    title: 'Give people a role',
    may: 'owner',
    takes: [listOf(person('people')), id('role')],
    // The target is the id of a company's role or a built-in one written like role:member. The
    // notes tell what people keep for now, such as Leads while they have open ones.
    run: (call, people, target) => ({ notes: applyRole(call, people, target) }),
  }),
  'people.builtin.rules': danger({
    title: 'Set what a built-in role opens',
    may: 'owner',
    takes: [
      as('role', z.enum(ROLES).exclude(['owner'])),
      as('rules', RULES),
      optional(as('rules seen', RULES)),
    ],
    run(call, role, rules, seen) {
      // The rules seen are passed on, so that a save from an outdated screen is refused here as
      // well.
      saveBuiltinRules(call, role, rules, seen)
      return roleSetup(call)
    },
  }),
}
