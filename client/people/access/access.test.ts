/*
 * Tests the plain functions behind the access page, with no rendering and no service. They cover
 * how rules are put into words, changed and compared, what holds an action back, and how people
 * are found and counted by role. The small builders below make sections, people and roles with
 * just enough in them for these functions.
 */
import { expect, test } from 'vitest'
import { type AccessRules, NO_RULES, type Role } from '../../../model/access'
import type { AccessPerson, AccessSection, RoleProfile, RoleSetup } from '../../../model/people/access-page'
import { findPeople, NO_FILTERS, roleChoices } from './find-people'
import { whatTheySee } from './roles'
import {
  actionState,
  findActions,
  levelChoices,
  rulesSummary,
  sameRules,
  withAction,
  withLevel,
} from './rules'

const section = (key: AccessSection['key'], label: string, raisable = true): AccessSection => ({
  key,
  label,
  raisable,
  actions: [],
})
/**
 * Docs is left out, so the summary below has to fall back to the bare key: "docs: view only".
 */
const SECTIONS = [section('time', 'Time'), section('leads', 'Leads')]

/**
 * The name serves as the id too. Without more, it is somebody with no department, no role of the
 * company, and Leads and Compliance off.
 */
const person = (name: string, role: Role, more: Partial<AccessPerson> = {}) =>
  ({
    id: name,
    name,
    role,
    email: '',
    title: '',
    dept: '',
    depts: [],
    profileId: '',
    leads: 'Off',
    compliance: 'off',
    perms: [],
    ...more,
  }) as AccessPerson
const sales = {
  id: 'p1',
  name: 'Sales',
  rules: { areas: { time: 'off' }, deny: [] },
} as unknown as RoleProfile
const ROLES: RoleSetup = {
  profiles: [sales],
  caps: [],
  builtins: [{ role: 'member', rules: { areas: { people: 'off' }, deny: [] } }],
}

// No rules and empty rules both give an empty line. The last two cases also hold the plural: two
// denied actions are "2 actions off", one is "1 action off".
test.each<[AccessRules | undefined, string]>([
  [undefined, ''],
  [NO_RULES, ''],
  [
    { areas: { time: 'off', leads: 'lead' }, deny: ['a', 'b'] },
    'Time: off · Leads: as Leads manager · 2 actions off',
  ],
  [
    { areas: { time: 'lead', docs: 'view' }, deny: ['a'] },
    'Time: as manager · docs: view only · 1 action off',
  ],
])('says in a line what rules change', (rules, line) => {
  expect(rulesSummary(rules, SECTIONS)).toBe(line)
})

// Words may stand in any order and with several spaces between: "send  letter" finds "Issue
// letters, or send a file". All must be in the same action, so "approve letter" finds none, and
// the name of the function counts as well.
test.each([
  ['approve leave', ['a']],
  ['send  letter', ['b']],
  ['time.b', ['b']],
  ['', ['a', 'b']],
  ['approve letter', []],
])('"%s" finds the actions with all its words', (query, found) => {
  const actions = [
    { fn: 'time.a', title: 'Approve or decline leave', kind: 'change' as const },
    { fn: 'time.b', title: 'Issue letters, or send a file', kind: 'danger' as const },
  ]
  // Cuts the five characters of "time." so that just a or b is left to compare.
  const fns = findActions({ ...section('time', 'Time'), actions }, query).map(({ fn }) => fn.slice(5))
  expect(fns).toEqual(found)
})

test('choosing something and taking it back leaves nothing to save', () => {
  const rules: AccessRules = { areas: { time: 'view' }, deny: ['leads.delete'] }
  const there = withLevel(withAction(rules, 'time.boot', false), 'people', 'off')
  expect(sameRules(there, rules)).toBe(false)
  // Switching the action on again and setting the level to '' must equal the start, where neither
  // time.boot nor people was named.
  expect(sameRules(withLevel(withAction(there, 'time.boot', true), 'people', ''), rules)).toBe(true)
})

test.each([
  ['', NO_RULES, 'change', { on: true, why: '' }],
  ['view', NO_RULES, 'read', { on: true, why: '' }],
  ['view', NO_RULES, 'danger', { on: false, why: 'view only' }],
  ['off', NO_RULES, 'read', { on: false, why: 'section is off' }],
  ['lead', { areas: {}, deny: ['x'] }, 'read', { on: false, why: 'off for their role' }],
] as const)('in a section set to "%s" an action shows what holds it back', (level, base, kind, expected) => {
  // The denied x comes in with the last argument, the rules of the role. Even a section raised to
  // "lead" doesn't bring it back.
  expect(actionState({ fn: 'x', title: '', kind }, level, NO_RULES, base as AccessRules)).toEqual(expected)
})

test('nobody is made People admin of leads, nor raised where there is nothing to lead', () => {
  const values = (of: AccessSection) => levelChoices(of).map(([value]) => value)
  expect(values(section('leads', 'Leads'))).toEqual(['off', 'view', '', 'lead'])
  expect(values(section('packs', 'Packs', false))).toEqual(['off', 'view', ''])
})

// Rafi's own rule for people wins over the "off" of the built-in member role. Lipi loses Time
// through the company role p1, and Selina's payroll switch shows as Salary.
test.each([
  [person('Ayesha', 'owner'), ['Everything']],
  [person('Rafi', 'member'), ['Time']],
  [
    person('Rafi', 'member', { rules: { areas: { people: 'view' }, deny: [] } }),
    ['Directory and own profile', 'Time'],
  ],
  [person('Lipi', 'manager', { profileId: 'p1' }), ['Their team in People']],
  [
    person('Selina', 'member', { leads: 'Assigner', compliance: 'custom', perms: ['upload', 'payroll'] }),
    ['Time', 'Leads (own)', 'Compliance (custom)', 'Salary'],
  ],
])('what they see leaves out what is off for them and what the company lacks', (who, chips) => {
  // The callback says which sections the company has: here People and Time.
  expect(whatTheySee(who, ROLES, section => ['people', 'time'].includes(section))).toEqual(chips)
})

test('people on a role of the company count there, not under the built-in one it starts from', () => {
  const people = [
    person('Nila Das', 'manager', { depts: ['Sales'], dept: 'Sales' }),
    person('Lipi Akter', 'manager', { profileId: 'p1' }),
  ]
  // Filters not named stay at NO_FILTERS, so each check below tries one alone.
  const names = (filter: Partial<typeof NO_FILTERS>) =>
    findPeople(people, { ...NO_FILTERS, ...filter }).map(({ name }) => name)
  expect(names({ role: 'role:manager' })).toEqual(['Nila Das'])
  expect(names({ role: 'p1' })).toEqual(['Lipi Akter'])
  // Lipi has no departments at all, and that is what this choice finds.
  expect(names({ department: 'No department' })).toEqual(['Lipi Akter'])
  // The search also looks at the department, whatever the case and the space in front.
  expect(names({ search: ' sales' })).toEqual(['Nila Das'])
  // Choices with nobody in them are dropped. Sales is the company role here, not the department,
  // and Lipi counts there alone, so 1 and 1 make up Everyone 2.
  const counts = roleChoices({ people, roles: ROLES, departments: [], asked: [] }).filter(({ n }) => n)
  expect(counts.map(({ label, n }) => `${label} ${n}`)).toEqual(['Everyone 2', 'Managers 1', 'Sales 1'])
})
