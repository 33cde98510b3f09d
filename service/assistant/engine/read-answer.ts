import type { VexoQuestion } from '../../../model/assistant/conversation'
import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'
import type { Use } from './engine'
import { isCorrection, isOneMore } from './follow-up'
import { meantByName } from './meant-by-name'
import { asks, comparable, denies, saysLittle, type Word, wordsOf } from './read-words'
import { indexOf } from './skill-index'
import { type Asked, slotsOf, think } from './thinking'
import { isRequest, understand } from './understand'

/** What a text answers to a question about what `waits`; nothing where it says or asks something else. */
export function answerIn(
  call: ReadCall,
  skills: Skill[],
  text: string,
  question: VexoQuestion,
  waits: Use | undefined,
) {
  const [picked, ...more] = pickedOf(question, text)
  if (picked) return more.length ? text : picked.label
  // "and also Hasina" is no reason
  if (isOneMore(think(call, { messages: [], skills }, { who: 'person', text }).request)) return undefined
  if (isCorrection(text) || (isRequest(call, skills, text) && !saysAgain(call, skills, text, waits)))
    return undefined
  // where something was to be picked, whatever sounds like a request is one
  const words = wordsOf(comparable(text))
  const soundsLikeOne = words.slice(0, 1).some(asks) || beginsWithVerb(call, words)
  return question.options.length && soundsLikeOne ? undefined : text
}

/** What was offered that somebody means who types instead of tapping. */
export function pickedOf({ options }: VexoQuestion, text: string) {
  if (options.length === 1 && YES.test(text)) return options
  return wordsOf(comparable(text)).some(denies) ? [] : meantByName(options, ({ label }) => label, text)
}

/** "I forgot to check out" is why, where that was to be corrected anyway. */
function saysAgain(call: ReadCall, skills: Skill[], text: string, waits: Use | undefined) {
  const asked: Asked = { who: 'person', text }
  const [use, ...others] = understand(think(call, { messages: [asked], skills }, asked))
  const skill = skills.find(({ name }) => name === waits?.skill)
  return (
    use?.skill === waits?.skill &&
    !others.length &&
    slotsOf(skill).every(
      ([name, { kind }]) => kind === 'choice' || [undefined, waits?.values[name]].includes(use?.values[name]),
    )
  )
}

const YES = /^\s*(?:yes|yeah|yep|yup|sure|right|correct|ji|haan?|হ্যাঁ|জি)(?![\p{L}\p{M}])/iu

/** "Help me with the VAT return", "I paid …": with whatever a skill is asked for. */
function beginsWithVerb({ modules }: ReadCall, words: Word[]) {
  const isTelling = (word: Word) => !saysLittle(word)
  const first = words.find(isTelling)?.stem
  const phrases = [...indexOf(modules.skills).phrasesOf.values()].flat()
  return Boolean(first) && phrases.some(phrase => phrase.words.find(isTelling)?.stem === first)
}
