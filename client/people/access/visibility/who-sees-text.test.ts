/*
 * Checks the sentences about who sees a team's work, for each mode with and without a department,
 * and the possessive form of names.
 */
import { expect, test } from 'vitest'
import type { TeamVisibility, WorkVisibility } from '../../../../model/projects/visibility'
import { possessive, whoSeesText } from './who-sees-text'

/**
 * Uses the id as the name and derives depts from dept; whatever is in more wins over both.
 */
const person = (id: string, dept: string, more: Partial<WorkVisibility['people'][number]> = {}) => ({
  id,
  name: id,
  role: 'member' as const,
  dept,
  depts: dept ? [dept] : [],
  ...more,
})
/**
 * Sales has three people here: a, b in spite of the small letter, and c through a second
 * department. The guest d doesn't count, and e has no department.
 */
const PEOPLE = [
  person('a', 'Sales'),
  person('b', 'sales'),
  person('c', 'Finance', { depts: ['Finance', 'Sales'] }),
  person('d', 'Sales', { role: 'guest' }),
  person('e', ''),
]

test.each([
  ['everyone', 'Sales', [], "Everyone on staff can open it (guests only see what's given to them)."],
  ['members', 'Sales', ['a', 'b', 'c'], 'The 3 people in Sales.'],
  [
    'members',
    'Sales',
    ['a', 'b', 'c', 'e'],
    'The 3 people in Sales, plus 1 added to the team or leading it.',
  ],
  ['custom', 'Finance', ['c'], 'The 1 person in Finance, and those below.'],
  ['custom', '', ['a', 'e'], 'The 2 added to the team or leading it, and those below.'],
  ['members', '', [], 'Nobody yet: give it a department.'],
] as const)('mode %s of a team of "%s" with %o', (mode, dept, members, text) => {
  // The cast is needed because only the fields that whoSeesText reads are filled in.
  const see = { mode, depts: [], roles: [], profiles: [], people: [] }
  expect(whoSeesText({ dept, members: [...members], see } as unknown as TeamVisibility, PEOPLE)).toBe(text)
})

test('a name that ends in s has an apostrophe only', () => {
  expect(['Sales', 'QA', 'OPS'].map(possessive)).toEqual(["Sales'", "QA's", "OPS'"])
})
