import type { Skill } from '../../../kernel/skill'
import { strangerHandled } from '../names/stranger-handled'
import { asks } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'
import { partyTold } from './party-told'

/**
 * "What did Meghna Yarn cost us?", "last kobe taka disi?", or "when does the trade licence end?", "when do we renew it?": what a skill
 * can't do without, and would ask back for, is what the last answer was about.
 */
export function neededBefore(
  thinking: Thinking,
  skill: Skill,
  { isOpen = false }: { isOpen?: boolean } = {},
): Record<string, unknown> {
  const { turn, request } = thinking
  const before = justLookedUp(thinking)
  if (!before || request.words.some(word => WHO.has(word.typed) && asks(word))) return {}
  const isOfLead = slotsOf(before.skill).some(
    ([name, { names }]) => names?.includes('leads') && before.values[name],
  )
  return Object.fromEntries(
    slotsOf(skill).flatMap(([name, { kind, names, question }]) => {
      // "did Jamuna pay?", "for which invoice?" goes on with them as well
      if (kind !== 'text' || !(question || (isOpen && names?.includes('contacts')))) return []
      const told = names?.includes('contacts')
        ? partyTold(turn)
        : names?.includes('leads') && isOfLead
          ? strangerHandled(turn, undefined)
          : undefined
      const value = told ?? (skill === before.skill ? before.values[name] : undefined)
      return value ? [[name, value]] : []
    }),
  )
}

/** "Who has paid?", "kara dise?" are asked of everybody. */
const WHO = new Set('who whom whose which ke kara kar kader kon কে কারা কার কাদের কোন'.split(' '))
