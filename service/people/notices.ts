import type { AccessArea, Role } from '../../model/access'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import type { Module } from '../kernel/module'
import { actsAs } from '../kernel/rights'
import { BuiltinRules, RoleProfiles } from './access/role-records'
import { rulesOf } from './access/rules'
import { everyone } from './everyone'
import { People } from './people'

const admins = { may: { area: 'people', role: 'admin' } } as const

/** What the people module tells about, for everybody's notification settings. */
export const notifies: Module['notifies'] = {
  review: {
    'people.joiner': { label: 'Somebody who joins sends their details', ...admins },
    'people.payout.requested': { label: 'A new payout account waits for a phone check', ...admins },
    'people.payout.verified': { label: 'A new payout account waits for an owner', may: 'owner' },
  },
  decision: { 'people.payout.cancelled': { label: 'A change of your payout account is stopped' } },
  security: { 'people.payout': { label: 'Your payout account changes' } },
  general: {
    'people.staying': { label: 'Somebody who was leaving stays', may: { area: 'people', role: 'manager' } },
  },
}

/** Ids of everybody whose role is at least this one, also of those who have it in one area alone; to change something there, if asked. */
export function withRole(call: ReadCall, least: Role, area?: AccessArea, does: 'read' | 'change' = 'read') {
  const known = foundByRole(call)
  const key = `${least} ${area} ${does}`
  const ids = known.get(key) ?? findWithRole(call, least, area, does)
  known.set(key, ids)
  return [...ids]
}

/** Keeps what was found by people's roles until one of those may have changed. */
export const keptWhileRoles = <T>(read: (call: ReadCall) => T) =>
  keptWhile([People, RoleProfiles, BuiltinRules], read)

const foundByRole = keptWhileRoles(() => new Map<string, readonly string[]>())

const findWithRole = (
  call: ReadCall,
  least: Role,
  area: AccessArea | undefined,
  does: 'read' | 'change',
): readonly string[] =>
  everyone(call)
    .list.filter(
      person =>
        person.signIn && actsAs({ role: person.role, access: rulesOf(call, person) }, least, area, does),
    )
    .map(({ id }) => id)

export const peopleAdmins = (call: ReadCall) => withRole(call, 'admin', 'people')
