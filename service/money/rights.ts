import { type AreaLevel, levelIn, reaches } from '../../model/access'
import type { ReadCall } from '../kernel/call'
import type { Member } from '../kernel/caller'
import { refuse } from '../kernel/refusal'
import { everyone, keptWhileRoles } from '../people'

/** What every method of Money says of itself: who may call it is for its level to say. */
export const inMoney = { area: 'accounting', may: 'guest' } as const

/** In Money the level decides alone: a People admin has no say in the books. */
export const moneyLevelOf = ({ role, access }: Pick<Member, 'role' | 'access'>): AreaLevel =>
  role === 'owner' ? 'owner' : (levelIn(access.areas, 'accounting') ?? 'off')

/** Nobody when a job does it. */
export const callerOf = (call: ReadCall) => (call.caller.way === 'member' ? call.me.id : '')

const levels = keptWhileRoles(call =>
  everyone(call).list.flatMap(({ id, signIn }) => {
    const member = signIn && call.member(id)
    return member ? { id, level: moneyLevelOf(member) } : []
  }),
)

/** Everybody who reaches a level. */
export const withLevel = (call: ReadCall, least: AreaLevel) =>
  levels(call).flatMap(({ id, level }) => (reaches(level, least) ? id : []))

/** Who a second person can be. */
export const withFinance = (call: ReadCall) => withLevel(call, 'admin')

export const hasMoney = (call: ReadCall, least: AreaLevel) => reaches(moneyLevelOf(call.me), least)

const NEEDS: Record<AreaLevel, string> = {
  off: '',
  view: 'Money',
  lead: 'recording in Money',
  admin: 'Finance',
  owner: 'an owner',
}

export function checkMoney(call: ReadCall, least: AreaLevel) {
  if (!hasMoney(call, least))
    refuse(
      least === 'owner' ? 'Only an owner can do this.' : `This needs ${NEEDS[least]}. Ask an owner for it.`,
      'forbidden',
    )
}

/** A handler for those alone who reach a level. */
export const withMoney =
  <Call extends ReadCall, Args extends unknown[], Answer>(
    least: AreaLevel,
    work: (call: Call, ...args: Args) => Answer,
  ) =>
  (call: Call, ...args: Args) => {
    checkMoney(call, least)
    return work(call, ...args)
  }
