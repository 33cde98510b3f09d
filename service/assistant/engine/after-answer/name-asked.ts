/*
 * Turns a last message that is only a known person's name and a question mark into a follow-up,
 * "and Babul?", to the skill used just before; in other cases the same turn comes back.
 */
import type { ReadCall } from '../../../kernel/call'
import { changes } from '../changes'
import type { Turn } from '../engine'
import { peopleNamed } from '../names/people-named'
import { isJustBefore, lastUses } from './how-it-stands'

/** "Who came today?", "Babul?" asks the same of him, and not how to reach him. */
export function withNameAsked(call: ReadCall, turn: Turn): Turn {
  const { messages, skills } = turn
  const said = messages.at(-1)
  const [, name = ''] = (said?.who === 'person' && NAME_ALONE.exec(said.text)) || []
  const last = lastUses(messages).at(-1)
  const skill = skills.find(one => one.name === last?.skill)
  if (!name || !said || !skill || changes(call, skill) || !isJustBefore(turn, last)) return turn
  if (!peopleNamed(call, name).people.length) return turn
  return { ...turn, messages: [...messages.slice(0, -1), { ...said, text: `and ${name}?` }] }
}

/**
 * One to three words, and the question mark is required: "or Babul?" gives "Babul".
 */
const NAME_ALONE = /^\s*(?:or )?([\p{L}\p{M}.]+(?: [\p{L}\p{M}.]+){0,2}) ?\?\s*$/u
