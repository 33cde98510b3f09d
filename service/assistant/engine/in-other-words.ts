import type { Skill } from '../../kernel/skill'
import { changes } from './changes'
import type { Use } from './engine'
import { inSpan, isTime } from './fill-slots'
import { isKnownWord, likelySkillsFor, speaksFor } from './learned'
import { asFor, type Match } from './match-skill'
import type { Request } from './read-request'
import { asks, isNot, meansOther, type Word } from './read-words'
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
  if (process.env.WHY) console.log('   top', skill?.name ?? 'nothing', best?.chance.toFixed(2), next?.skill?.name, next?.chance.toFixed(2))
  if (!skill || !turn.skills.includes(skill)) return []
  const isChange = changes(call, skill)
  if (best.chance < (isChange ? SURELY : LIKELY) || best.chance - (next?.chance ?? 0) < AHEAD) return []
  if (isChange && !isPlainWish(index, request, skill)) return []
  const match = asFor(call, index, request, skill)
  if (process.env.WHY) console.log('   match', match?.isOther, match?.isOfAll, match?.misses, JSON.stringify(match?.values))
  return match && !match.isOfAll && !isOfOthers(index, request, match) ? [toUse(skill, match.values)] : []
}

/** Neither asks about it, nor tells that it was done, that somebody else wants it, or that nobody should. */
function isPlainWish(index: SkillIndex, request: Request, skill: Skill) {
  // "Stop calling them" and "don't call them" are one
  const isAgainst = [...(index.wordsOf.get(skill) ?? [])].some(stem => isNot({ typed: stem, stem }))
  const turns = (word: Word) =>
    asks(word) || (meansOther(word) && !request.people.length) || word.isPast || TOLD.test(word.typed) || (isNot(word) && !isAgainst)
  return !request.isQuestion && !hasCondition(request) && !request.words.some(turns)
}

/** "Chuti cancel hoise", "I told Karim", "I might need it" */
const TOLD =
  /^(?:told|said|asked|had|could|will|might|maybe|every|(?:ho[iy]?e?|kor|di|ni|bol|ja?na|lik|patha[iy]?e?)(?:chh?|s)(?:i|e|en)|(?:হ|কর|দি|নি|বল).*েছ(?:ি|ে|েন))$/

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
    const isName = /^\p{Lu}/u.test(text.slice(word.at)) && !isKnownWord(index, word)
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
