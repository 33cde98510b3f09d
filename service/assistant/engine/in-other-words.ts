import type { Skill } from '../../kernel/skill'
import { changes } from './changes'
import type { Use } from './engine'
import { inSpan, isTime } from './fill-slots'
import { isKnownWord, likelySkillsFor, speaksFor } from './learned'
import { asFor, type Match } from './match-skill'
import type { Request } from './read-request'
import { asks, denies, isNot, meansOther, saysLittle, type Word, wordsOf } from './read-words'
import type { SkillIndex } from './skill-index'
import { slotsOf, type Thinking, toUse } from './thinking'
import { hasCondition } from './wishes'

/** How likely a skill has to be, and how much more so than any other; a change is not to be guessed. */
const [LIKELY, SURELY, AHEAD] = [0.5, 0.8, 0.3]

/** What is wanted of somebody who says it in words of their own, by what was learned from all that people say. */
export function inOtherWords(thinking: Thinking): Use[] {
  const { call, turn, index, request } = thinking
  const [best, next] = likelySkillsFor(index, request)
  const skill = best?.skill
  if (!skill || !turn.skills.includes(skill)) return []
  const isChange = changes(call, skill)
  if (best.chance < (isChange ? SURELY : LIKELY) || best.chance - (next?.chance ?? 0) < AHEAD) return []
  const match = asFor(call, index, request, skill)
  if (!match || match.isOfAll || isOfOthers(index, request, match) || namesOnly(request)) return []
  return !isChange || isPlainWish(index, request, match) ? [toUse(skill, match.values)] : []
}

/** "Karim" says nothing of what they want to know. */
const namesOnly = (request: Request) =>
  !request.isQuestion &&
  !request.days.length &&
  request.words.every(word => inSpan(request, word) || (saysLittle(word) && !asks(word)))

/** Neither asks about it, nor tells that it was done, that somebody else wants it, or that nobody should. */
function isPlainWish(index: SkillIndex, request: Request, { skill, values }: Match) {
  // "Never call them" is what one is for, and what they want to have written may say anything
  const isAgainst = wordsOf(skill.title).some(denies)
  const written = slotsOf(skill).flatMap(([name, { kind }]) => (kind === 'text' && values[name]) || [])
  const turns = (word: Word) =>
    !written.some(text => text.includes(request.text.slice(word.at, word.end))) &&
    (asks(word) ||
      // "I forgot" is a wish to have it put right
      ((word.isPast || TOLD.test(word.typed)) && !speaksFor(index, word, skill)) ||
      (meansOther(word) && !request.people.length) ||
      (isNot(word) && !isAgainst))
  return (
    !request.isQuestion && !hasCondition(request) && !SAYS.test(request.text) && !request.words.some(turns)
  )
}

/** "Chuti cancel hoise", "I told Karim", "I might need it" */
const TOLD =
  /^(?:told|said|asked|had|could|will|might|maybe|every|.*(?:chh?|s)ilo|(?:ho[iy]?e?|kor|di|ni|bol|ja?na|lik|patha[iy]?e?)(?:chh?|s)(?:i|e|en)|(?:হ|কর|দি|নি|বল).*েছ(?:ি|ে|েন))$/

/** "Karim says: approve it" */
const SAYS = /\bsays?(?::| that\b)/i

/**
 * "Whose letters were due last year?", "Does Karim get a letter?", "Who in Sales is off?", "Aarong owes us how much?": the skill tells only how it is now, of
 * nobody by name, or of everybody.
 */
function isOfOthers(index: SkillIndex, request: Request, { skill, values }: Match) {
  const { days, people, words, text } = request
  const told = Object.values(values)
  const isTold = (text: string) => told.some(value => value.includes(text))
  const isOther = (word: Word) => {
    const isThing = index.kindsOf.has(word.stem) && !speaksFor(index, word, skill)
    const isName = /^\p{Lu}\S{3}/u.test(text.slice(word.at)) && !isKnownWord(index, word)
    return (isThing || isName) && !inSpan(request, word) && !isTold(word.typed)
  }
  return (
    days.some(day => !isTold(day.text) && !isUnderstood(skill, day)) ||
    people.some(({ text }) => !isTold(text)) ||
    words.some(isOther)
  )
}

/** "Does my salary come this week?" is about this month's, and what knows no days tells how it is now. */
function isUnderstood(skill: Skill, { isToday, isNow, isOneMonth }: Request['days'][number]) {
  const kinds = slotsOf(skill).flatMap(([, { kind }]) => (isTime(kind) ? kind : []))
  return isToday || (isNow && (kinds.includes('month') ? isOneMonth : !kinds.length))
}
