import { THIS, WHICH } from '../asked-back'
import type { Said, Turn } from '../engine'
import { saysMuch, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { withoutWhich } from '../which-of-both'

/**
 * "What is PRO-5 about?", "is that good?" (not sure), "who has it?": what named nothing of its own and came to nothing leaves the talk
 * where it was.
 */
export function withoutVain(turn: Turn): Turn {
  const { messages, skills } = turn
  const said = messages.at(-1)
  if (said?.who !== 'person') return turn
  const { text } = withoutWhich(said)
  if (skills.some(({ title }) => title === text)) return turn
  const before = messages.slice(0, -1)
  while (isVain(before)) before.splice(before.findLastIndex(({ who }) => who === 'person'))
  return before.length < messages.length - 1 ? { ...turn, messages: [...before, said] } : turn
}

function isVain(messages: Said[]) {
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const [asked, answer] = messages.slice(place)
  if (place < 1 || !asked || answer?.who !== 'vexo' || !NOT_UNDERSTOOD.test(answer.text)) return false
  const words = wordsOf(asked.text)
  const telling = words.filter(word => saysMuch(word) && !MEASURES.test(word.typed)).length
  return words.length <= SHORT && telling <= (POINTS_BACK.test(asked.text) ? 1 : 0)
}

const SHORT = 7
const MEASURES = /^(?:since|much|many|long|often)$/
const POINTS_BACK = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:it|that|this|he|she|him|her|they|them|those|eta|ota|oita|uni|tini|এটা|ওটা|উনি|তিনি)(?![\\p{L}\\p{M}])',
)
const NOT_UNDERSTOOD = new RegExp(
  `^(?:I'm not sure what you mean|Tell me what you want)|(?:${[WHICH, THIS].join('|').replaceAll('?', '\\?')})$`,
)
