/*
 * Describes the roles and works out which one applies to a person. A person whose profileId
 * matches a profile takes its name and rules; otherwise the built-in role counts, and NO_RULES
 * stands in where the company has set nothing for it. On top of that base lie the person's own
 * rules, which whatTheySee merges in to list what they can open. Everything here is constants and
 * pure functions, so results depend just on the person and role setup passed in.
 */
import { Crown, Eye, type LucideIcon, User, UserCog, UsersRound } from 'lucide-react'
import {
  type AccessArea,
  type AccessRules,
  NO_RULES,
  outranks,
  ROLE_LABELS,
  ROLES,
  type Role,
} from '../../../model/access'
import type { AccessPerson, RoleProfile, RoleSetup } from '../../../model/people/access-page'
import { COMPLIANCE_LABELS } from './compliance-levels'

/**
 * toReversed returns a new array, so ROLES keeps its own order for other users. The rows of the
 * roles tab follow this one.
 */
export const BUILTIN_ROLES = ROLES.toReversed()

/**
 * Typed as a Record over Role, so adding a role fails to compile until it has an icon here.
 * ROLE_ABOUT works the same way.
 */
export const ROLE_ICONS: Record<Role, LucideIcon> = {
  owner: Crown,
  admin: UserCog,
  manager: UsersRound,
  member: User,
  guest: Eye,
}

export const ROLE_ABOUT: Record<Role, string> = {
  owner: 'Everything, every salary and who has access included.',
  admin: 'Runs people: joining, records, training, hiring and incentives.',
  manager: 'Runs a team: approves their time off, sees their progress, hires for their jobs.',
  member: 'Their own work: profile, time, onboarding and training.',
  guest: "Outside helpers. Only what they're asked to do.",
}

/** What each role opens, with a page that shows whether the company has it. */
const OPENS: Record<Exclude<Role, 'owner'>, [label: string, page: string][]> = {
  admin: [
    ['People', 'people'],
    ['Time', 'time'],
    ['Approvals', 'time'],
    ['Insights', 'insights'],
    ['Hiring', 'hiring'],
    ['Onboarding', 'training.home'],
    ['Courses', 'training.home'],
    ['Incentives', 'incentives'],
    ['Outreach', 'outreach'],
    ['Industry packs', 'packs'],
    ['Settings', 'settings'],
  ],
  manager: [
    ['Their team in People', 'people'],
    ['Time', 'time'],
    ['Approvals', 'time'],
    ['Insights', 'insights'],
    ['Hiring (jobs they run)', 'hiring'],
    ['Onboarding', 'training.home'],
    ['Incentives', 'incentives'],
    ['Outreach', 'outreach'],
  ],
  member: [
    ['Directory and own profile', 'people'],
    ['Time', 'time'],
    ['Their onboarding', 'training.home'],
  ],
  guest: [
    ['Home', 'home'],
    ["What they're asked to do", 'home'],
  ],
}

/** In a few words, what somebody can open; `exists` says which pages this company has. */
export function whatTheySee(person: AccessPerson, roles: RoleSetup, exists: (page: string) => boolean) {
  // Has to come first: OPENS has no entry for owner, and this return also narrows the role for the
  // lookup below.
  if (person.role === 'owner') return ['Everything']
  // The person's own areas are spread last and win one by one. A base of { time: 'view', hiring:
  // 'off' } with own { hiring: 'view' } gives 'view' for both, so Hiring is listed again.
  const levels = { ...baseRulesOf(person, roles).areas, ...person.rules?.areas }
  // These are separate from the area levels, so switching a section off doesn't remove them from
  // the list. Note the case: leads compares with 'Off', compliance with 'off'.
  const { leads, compliance, perms } = person
  // The area is the part of the page before the dot: 'training.home' belongs to 'training', so
  // 'off' there drops both Onboarding and Courses for an admin. An area without a level, or on
  // 'view', stays in the list.
  return [
    ...OPENS[person.role]
      .filter(([, page]) => exists(page) && levels[page.split('.')[0] as AccessArea] !== 'off')
      .map(([label]) => label),
    ...(leads === 'Off' ? [] : [leads === 'Manager' ? 'Leads (all)' : 'Leads (own)']),
    ...(compliance === 'off' ? [] : [`Compliance (${COMPLIANCE_LABELS[compliance].toLowerCase()})`]),
    ...(perms.includes('payroll') ? ['Salary'] : []),
    ...(perms.includes('secretarial') ? ['Company secretarial'] : []),
  ]
}

/** Roles by one key, as the service takes them: a role profile's id, or "role:" and a built-in role. */
export const builtinKey = (role: Role) => `role:${role}`
/**
 * A profile wins over the built-in role, and an empty profileId counts as none. { role: 'member',
 * profileId: 'p1' } gives 'p1'; without the profile it gives 'role:member'.
 */
export const roleKeyOf = ({ role, profileId }: AccessPerson) => profileId || builtinKey(role)

/** Whether their own rules let them act as a manager or People admin where their role doesn't. */
export const isRaised = ({ role, rules }: AccessPerson) =>
  Object.values(rules?.areas ?? {}).some(
    level =>
      (level === 'lead' && !outranks(role, 'manager')) || (level === 'admin' && !outranks(role, 'admin')),
  )

/**
 * Gives undefined when no profile has that id, which is what lets both callers fall back to the
 * built-in role with ??.
 */
const profileOf = ({ profileId }: Pick<AccessPerson, 'profileId'>, profiles: RoleProfile[]) =>
  profiles.find(({ id }) => id === profileId)

export const roleNameOf = (person: AccessPerson, profiles: RoleProfile[]) =>
  profileOf(person, profiles)?.name ?? ROLE_LABELS[person.role]

/**
 * Falls back to NO_RULES rather than undefined, so callers can read areas and deny without
 * checking first.
 */
export const builtinRules = (role: Role, { builtins }: RoleSetup): AccessRules =>
  builtins.find(builtin => builtin.role === role)?.rules ?? NO_RULES

/** The rules that a person's own lie on. */
export const baseRulesOf = (person: AccessPerson, roles: RoleSetup) =>
  profileOf(person, roles.profiles)?.rules ?? builtinRules(person.role, roles)
