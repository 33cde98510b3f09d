import { expect, test } from 'vitest'
import type { Boot, BootUser } from '../../model/shell/boot'
import { meets } from '../core/needs'
import { insights } from './module'

test.each([
  ['owner', false, true],
  ['admin', false, true],
  ['manager', true, true],
  ['manager', undefined, true],
  ['manager', false, false],
  ['member', false, false],
] as const)('%s, with people to lead: %s, sees People on Home: %s', (role, manages, sees) => {
  const time = manages === undefined ? undefined : { manages, attendanceOn: true }
  const boot = { company: { plan: { modules: [] } }, time } as unknown as Boot
  const person = { role, rules: { areas: {} } } as unknown as BootUser
  expect(meets(insights.home?.[0]?.need, person, boot)).toBe(sees)
})
