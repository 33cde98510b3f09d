import { changes } from '../changes'
import type { Thinking } from '../thinking'
import { isJustBefore } from './how-it-stands'

/** The skill that was used last; none where this person doesn't have it any more. */
export const lastSkill = ({ turn, last }: Pick<Thinking, 'turn' | 'last'>) =>
  turn.skills.find(({ name }) => name === last?.skill)

/** What was looked up last, which a question may go on from. */
export function lookedUp(thinking: Thinking) {
  const { call, last } = thinking
  const skill = lastSkill(thinking)
  return last && skill && !changes(call, skill) ? { skill, values: last.values } : undefined
}

/** The same, where nothing was said since. */
export const justLookedUp = (thinking: Thinking) =>
  isJustBefore(thinking.turn, thinking.last) ? lookedUp(thinking) : undefined
