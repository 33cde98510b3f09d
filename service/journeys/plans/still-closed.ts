import type { AccessArea } from '../../../model/access'
import type { ReadCall } from '../../kernel/call'
import type { Member } from '../../kernel/caller'
import { keptWhile } from '../../kernel/kept-while'
import { isClosedTo } from './plan-view'
import { Plans } from './plans'

/** Somebody's profile, time, papers, learning, chats and notices are open from the first day. */
const OPEN: (AccessArea | undefined)[] = [undefined, 'people', 'time', 'docs', 'training', 'payroll']

/** Why a part of the product isn't open yet to somebody new; nothing where it is. */
export function stillClosed(call: ReadCall, { id, role }: Pick<Member, 'id' | 'role'>, area?: AccessArea) {
  if (OPEN.includes(area)) return undefined
  const closedUntil = joinersHeld(call).get(id)
  return closedUntil && isClosedTo({ closedUntil }, role)
    ? `This opens once “${closedUntil}” is signed. Your onboarding page shows what is left until then.`
    : undefined
}

/** Asked for each method that somebody calls. */
const joinersHeld = keptWhile(
  [Plans],
  (call): ReadonlyMap<string, string> =>
    new Map(
      call
        .records(Plans)
        .find({ status: 'Active', closedUntil: { not: '' } })
        .map(({ person, closedUntil }) => [person, closedUntil]),
    ),
)
