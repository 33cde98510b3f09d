import { joinNames } from '../../../model/names'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { companyOwners, everyone } from '../../people'
import { approvedMonth } from './approved-incentives'
import { FixedStatements } from './month-records'
import { workedOut } from './open-months'

/**
 * Owners who earned nothing in a month approve it, open it again and say that it is paid. Where all of them earned, any of
 * them does, and the approval says so.
 */
export function approversOf(call: ReadCall, month: string) {
  const { lines } = workedOut(call, month)
  const earned = approvedMonth(call, month)
    ? (person: string) => call.records(FixedStatements).count({ month, person }) > 0
    : (person: string) => lines.has(person)
  const owners = companyOwners(call).filter(id => everyone(call).byId.get(id)?.signIn)
  const others = owners.filter(id => !earned(id))
  return { able: others.length ? others : owners, alone: !others.length }
}

export function checkApproves(call: ReadCall, month: string) {
  const { able, alone } = approversOf(call, month)
  if (!able.includes(call.me.id))
    refuse(
      `You earned something in this month, so somebody else decides on it. Ask ${joinNames(able.slice(0, 3).map(everyone(call).nameOf), 'or')}.`,
      'forbidden',
    )
  return { alone }
}
