import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'
import type { Piece, Turn, Use } from './engine'
import { asFor } from './match-skill'
import { type Asked, think, toUse } from './thinking'

const WHICH = 'Which of these do you mean?'

/** Where two things may be meant, they choose. */
export const whichOf = (skills: Skill[]): Piece => ({
  ask: [{ question: WHICH, options: skills.map(({ title }) => ({ label: title })) }],
})

/** What they chose, for all that they had asked before. */
export function chosenOf(call: ReadCall, turn: Turn, { text }: Asked): Use | undefined {
  const skill = turn.skills.find(({ title }) => text === `${WHICH} ${title}`)
  const asked = turn.messages.findLast((one): one is Asked => one.who === 'person' && one.text !== text)
  if (!skill || !asked) return undefined
  const { index, request } = think(call, turn, asked)
  return toUse(skill, asFor(call, index, request, skill)?.values ?? {})
}
