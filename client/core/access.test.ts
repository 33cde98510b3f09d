/*
 * Checks who gets at the books, and how a level in one area changes the role a person has on that
 * area's pages. Users are bare objects of a role and area rules, so no session is needed.
 */
import { expect, test } from 'vitest'
import type { AccessArea, AreaLevel, Role } from '../../model/access'
import { hasMoneyAccess, moneyLevel, userForArea } from './access'

const user = (role: Role, areas: Partial<Record<AccessArea, AreaLevel>> = {}) => ({ role, rules: { areas } })

test('the books are open to owners, and to whom somebody opened them', () => {
  // The owner's role wins over a lower level set for the area.
  expect(moneyLevel(user('owner', { accounting: 'view' }))).toBe('owner')
  expect(hasMoneyAccess(user('manager'))).toBe(false)
  expect(hasMoneyAccess(user('member', { accounting: 'lead' }), 'lead')).toBe(true)
  expect(hasMoneyAccess(user('member', { accounting: 'lead' }), 'admin')).toBe(false)
})

// The last column is what the area's pages see, null for shut out. "lead" lifts a member to
// manager but leaves an admin alone; in leads the role stays and `leads` changes.
test.each<[Role, AccessArea, AreaLevel | undefined, object | null]>([
  ['member', 'payroll', 'lead', { role: 'manager' }],
  ['admin', 'payroll', 'lead', { role: 'admin' }],
  ['member', 'payroll', 'admin', { role: 'admin' }],
  ['member', 'payroll', 'view', { role: 'member' }],
  ['manager', 'payroll', 'off', null],
  ['owner', 'payroll', 'off', { role: 'owner' }],
  ['member', 'leads', 'admin', { role: 'member', leads: 'manager' }],
  ['member', 'time', undefined, { role: 'member' }],
  ['member', 'accounting', undefined, null],
])('a %s in %s with the level %s', (role, area, level, seen) => {
  // An undefined level passes undefined on, so the default of no rules applies.
  const found = userForArea(user(role, level && { [area]: level }), area)
  if (seen) expect(found).toMatchObject(seen)
  else expect(found).toBeNull()
})
