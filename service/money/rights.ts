import { type AreaLevel, levelIn, reaches } from '../../model/access'
import type { ReadCall } from '../kernel/call'
import type { Member } from '../kernel/caller'
import { refuse } from '../kernel/refusal'

/** In Money the level decides alone: a People admin has no say in the books. */
export const moneyLevelOf = ({ role, access }: Pick<Member, 'role' | 'access'>): AreaLevel =>
  role === 'owner' ? 'owner' : (levelIn(access.areas, 'accounting') ?? 'off')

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
