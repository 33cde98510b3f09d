import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'
import { askedOfOther, THIS, WHICH } from './asked-back'
import type { Piece, Turn } from './engine'
import { type Asked, type Thinking, think } from './thinking'

/** Where several things may be meant, they choose. */
export const whichOf = (skills: Skill[]): Piece => ({
  ask: [
    { question: skills.length > 1 ? WHICH : THIS, options: skills.map(({ title }) => ({ label: title })) },
  ],
})

export const isChoice = ({ text }: Asked) => [WHICH, THIS].some(question => text.startsWith(question))

/** Whoever chose none of them and typed something else asks for that. */
export const withoutWhich = (asked: Asked): Asked => ({
  ...asked,
  text: [WHICH, THIS].reduce((text, question) => text.replace(`${question} `, ''), asked.text),
})

/** What they chose, for all that they had asked before. */
export function chosenOf(
  call: ReadCall,
  turn: Turn,
  { text }: Asked,
): { skill: Skill; thinking: Thinking } | undefined {
  // picked, or typed just as it was offered
  const skill = turn.skills.find(({ title }) =>
    ['', `${WHICH} `, `${THIS} `].some(question => text === `${question}${title}`),
  )
  const asked = turn.messages.findLast((one): one is Asked => one.who === 'person' && one.text !== text)
  if (!skill || !asked) return undefined
  const thinking = think(call, turn, asked)
  const before = turn.messages.slice(0, turn.messages.lastIndexOf(asked))
  return { skill, thinking: askedOfOther(thinking, before) ?? thinking }
}
