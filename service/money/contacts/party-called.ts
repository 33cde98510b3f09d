import type { PartyRole } from '../../../model/money/party'
import type { ReadCall } from '../../kernel/call'
import { namedIn } from '../papers/paper-facts'
import { seenParties } from './parties'

/** The contact whom a text names; of several, the one whose name says most. */
export function partyCalled(call: ReadCall, text: string, role?: PartyRole) {
  const isNamed = namedIn(text)
  return seenParties(call)
    .filter(({ name, roles }) => (!role || roles.includes(role)) && isNamed(name))
    .sort((one, other) => other.name.length - one.name.length)[0]
}
