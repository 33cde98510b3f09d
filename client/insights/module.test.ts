/*
 * Checks who is offered People insights, by putting the needs of the home block, the navigation
 * entry and the search page through meets and expecting the same answer from all three.
 */
import { expect, test } from 'vitest'
import type { Boot, BootUser } from '../../model/shell/boot'
import type { Need } from '../core/client-module'
import { meets } from '../core/needs'
import { insights } from './module'

test.each([
  ['owner', false, true],
  ['admin', false, true],
  ['manager', true, true],
  ['manager', undefined, true],
  ['manager', false, false],
  ['member', false, false],
] as const)('%s, with people to lead: %s, is offered People insights: %s', (role, manages, sees) => {
  // With manages undefined the whole time part is missing, and a manager is still expected to see
  // the entries.
  const time = manages === undefined ? undefined : { manages, attendanceOn: true }
  const boot = { company: { plan: { modules: [] } }, time } as unknown as Boot
  const person = { role, rules: { areas: {} } } as unknown as BootUser
  const ways = [insights.home?.[0], insights.navigation?.[0], insights.search?.pages?.[0]]
  expect(ways.map(way => meets((way as { need: Need }).need, person, boot))).toEqual([sees, sees, sees])
})
