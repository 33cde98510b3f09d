import { BUILDS_JOURNEYS, IN_JOURNEYS } from '../../../model/journeys/rights'
import type { OwnerLetter } from '../../../model/journeys/vocabulary'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { companyOwners, everyone, withRole } from '../../people'
import type { StoredPlan } from './plans'

/** Groups of which any member does a step, or signs a checkpoint. */
const ADMINS = 'admins'
const OWNERS = 'owners'

/** Who does what in somebody's plan: a person or a group, as columns of its steps keep it. */
export function rolesIn(
  call: ReadCall,
  { person, buddy, reviewer }: Pick<StoredPlan, 'person' | 'buddy' | 'reviewer'>,
) {
  const { byId } = everyone(call)
  const here = (id = '') => (id !== person && canHelp(call, id) ? id : '')
  const manager = here(byId.get(person)?.managerId)
  const roles: Record<OwnerLetter, string> = {
    J: person,
    // somebody always has to answer, or the plan would have no end
    M: manager || ADMINS,
    A: here(reviewer) || ADMINS,
    B: here(buddy) || manager || ADMINS,
    O: OWNERS,
    Sys: '',
  }
  return (letter: OwnerLetter) => roles[letter]
}

/** Whether steps reach somebody: outside helpers, say, can't open them. */
export function canHelp(call: ReadCall, id: string) {
  const member = everyone(call).byId.get(id)?.signIn && call.member(id)
  return Boolean(member && hasRight(call, IN_JOURNEYS, member))
}

/** What the caller is called in those columns. */
export const ownParts = (call: ReadCall) => [
  call.me.id,
  ...(hasRight(call, BUILDS_JOURNEYS) ? [ADMINS] : []),
  ...(call.me.role === 'owner' ? [OWNERS] : []),
]

/** Everybody behind such a part, without the one whose plan it is. */
export function peopleBehind(call: ReadCall, part: string, joiner: string): string[] {
  if (part === OWNERS) return companyOwners(call).filter(id => id !== joiner)
  if (part !== ADMINS) return part ? [part] : []
  const { role, area } = BUILDS_JOURNEYS
  const admins = withRole(call, role, area).filter(id => id !== joiner)
  const { byId } = everyone(call)
  // owners are asked where nobody else is there
  const others = admins.filter(id => byId.get(id)?.role !== 'owner')
  return others.length ? others : admins
}

/** The name of whoever does a step alone; empty for a group. */
export const nameBehind = (call: ReadCall, part: string) => everyone(call).nameOf(part)
