import type { Role } from '../../model/access'
import { IN_INCENTIVES } from '../../model/incentives/rights'
import type { ReadCall } from '../kernel/call'
import { refuseUnseen } from '../kernel/refusal'
import { hasRight } from '../kernel/rights'
import type { Where } from '../kernel/store/where'
import { isPeopleAdmin, reachOf } from '../people'

/** Owners and People admins see everybody's statements, managers their team's, others their own. */
export const statementsSeen = (call: ReadCall): Where<{ person: string }> =>
  hasRight(call, IN_INCENTIVES) ? { person: reachOf(call, 'incentives') } : { any: [] }

/** The same for people at hand. */
export function seesStatementOf(call: ReadCall): (person: string) => boolean {
  if (!hasRight(call, IN_INCENTIVES)) return () => false
  const reach = reachOf(call, 'incentives')
  const reached = reach && new Set(reach.in)
  return person => !reached || reached.has(person)
}

export function checkSeesStatement(call: ReadCall, person: string) {
  if (!seesStatementOf(call)(person)) refuseUnseen()
}

/** Designs schemes, and sees all there is. */
export const runsIncentives = (call: ReadCall) => isPeopleAdmin(call, 'incentives')

const OWNER: Role = 'owner'
export const isOwner = (call: ReadCall) => call.me.role === OWNER
