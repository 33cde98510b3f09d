import { joinNames } from '../../../model/names'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { companyOwners, everyone } from '../../people'
import type { EarnedLine } from '../earn/earned-line'
import { linesOf } from './statement-lines'

/**
 * Owners who earned nothing in a month approve it, open it again and say that it is paid. A correction gives way where
 * nobody else is left, or one owner could keep the other out with it. Where all of them earned, any of them does, and the
 * approval says so.
 */
export function approversOf(call: ReadCall, month: string) {
  const owners = companyOwners(call).filter(id => everyone(call).byId.get(id)?.signIn)
  const without = (isMeant: (line: EarnedLine) => boolean) =>
    owners.filter(id => !linesOf(call, month, id).some(isMeant))
  const others = [without(() => true), without(({ type }) => type !== 'adjustment')].find(
    ({ length }) => length,
  )
  return { able: others ?? owners, alone: !others }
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
