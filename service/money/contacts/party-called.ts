import type { ReadCall } from '../../kernel/call'
import { namedIn } from '../papers/paper-facts'
import { seenParties } from './parties'

/** The contact whom a text names; of several, the one whose name says most. */
export const partyCalled = (call: ReadCall, text: string) =>
  partiesIn(call, text).sort((one, other) => other.name.length - one.name.length)[0]

/** The customer whom a text names; nobody where it can be another one, as money that is theirs pays their invoices. */
export function customerCalled(call: ReadCall, text: string) {
  const named = partiesIn(call, text)
  // a line of "Rahman Traders" says "Rahman" as well
  const isPartOf = (name: string, longer: string) => namedIn(longer)(name) && !namedIn(name)(longer)
  const [customer, ...others] = named
    .filter(({ name }) => !named.some(other => isPartOf(name, other.name)))
    .filter(({ roles }) => roles.includes('customer'))
  return others.length ? undefined : customer
}

function partiesIn(call: ReadCall, text: string) {
  const isNamed = namedIn(text)
  return seenParties(call).filter(({ name }) => isNamed(name))
}
