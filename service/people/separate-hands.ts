import { joinNames } from '../../model/names'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { everyone } from './everyone'

interface Step {
  /** who took the steps before this one */
  taken: (string | undefined)[]
  /** everybody who may take this one */
  able: string[]
  /** whom it concerns, and whether they asked for it or agreed to it themselves */
  concerned: { id: string; agrees: boolean }
}

/**
 * Money moves through the hands of several people: whoever took one step doesn't take the next. Where the company has
 * nobody else, the one it concerns must agree, and the answer says that it was decided alone.
 */
export function checkSeparateHands(call: ReadCall, { taken, able, concerned }: Step): { alone: boolean } {
  if (!taken.includes(call.me.id)) return { alone: false }
  const { nameOf } = everyone(call)
  const others = able.filter(id => !taken.includes(id))
  if (others.length)
    refuse(
      `You had a hand in this already, so somebody else decides: ${joinNames(others.slice(0, 3).map(nameOf), 'or')}.`,
      'forbidden',
    )
  if (!concerned.agrees)
    refuse(
      `Nobody else here can decide this, so ${nameOf(concerned.id)} has to agree first, on their own profile.`,
      'forbidden',
    )
  return { alone: true }
}
