import type { Use } from '../engine'
import { saysHim } from '../reading/read-request'
import { slotsOf } from '../reading/slots-of'
import type { Thinking } from '../thinking'
import { isAboutMe } from './whose'

/** "When did she join?", as the first that somebody asks, isn't about themselves. */
export function isOfNobodyKnown({ turn, request }: Thinking, uses: Use[]) {
  if (request.people.length || isAboutMe(request) || !request.words.some(saysHim)) return false
  const isOwn = ({ skill: name, values }: Use) => {
    const slots = slotsOf(turn.skills.find(skill => skill.name === name))
    return (
      // what has to know asks itself
      slots.some(([, { kind, question }]) => kind === 'person' && !question) &&
      !slots.some(
        ([slot, { kind, names }]) => (kind === 'person' || kind === 'group' || names) && values[slot],
      )
    )
  }
  return uses.length > 0 && uses.every(isOwn)
}

export const WHOM_MEANT = 'Whom do you mean? Ask me again with the name.'
