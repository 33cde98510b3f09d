import { IN_INCENTIVES } from '../../model/incentives/rights'
import type { ReadCall } from '../kernel/call'
import { refuseUnseen } from '../kernel/refusal'
import { actsAs, hasRight } from '../kernel/rights'
import type { Where } from '../kernel/store/where'
import { isPeopleAdmin, reachOf, teamOf } from '../people'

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

export const isOwner = (call: ReadCall) => call.me.role === 'owner'

/** Scores, events and corrections come from others: nobody has a hand in their own pay. */
export const mayRecordFor = (call: ReadCall, person: string) =>
  person !== call.me.id &&
  (isOwner(call) ||
    (actsAs(call.me, 'manager', 'incentives', 'change') && teamOf(call, call.me.id).includes(person)))

export const mayCorrect = (call: ReadCall, person: string) => person !== call.me.id && isOwner(call)
