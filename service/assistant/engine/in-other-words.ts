import type { Skill } from '../../kernel/skill'
import { changes } from './changes'
import type { Use } from './engine'
import {
  isKnownWord,
  isSaidFor,
  isSupported,
  type Likely,
  likelySkillsFor,
  speaksFor,
  wantsItDone,
} from './learned'
import { strangeWords } from './left-out'
import { isToldSomebody } from './messages/not-for'
import { isAboutMe, isOfSeveral } from './names/whose'
import { isForAnyDay } from './reading/fill-slots'
import { asFor, type Match } from './reading/match-skill'
import type { Request } from './reading/read-request'
import { asks, isNot, meansOther, saysLittle, type Word, wordsOf } from './reading/read-words'
import { halvesOf, TELLS_OF_THEM } from './reading/says-why'
import type { SkillIndex } from './reading/skill-index'
import { asksFirst, slotsOf, toUse } from './reading/slots-of'
import { inSpan, isAmong, isTime, spanOf } from './reading/spans'
import { isAskedSo } from './reading/way-of-asking'
import { hasCondition, tellsToChange } from './reading/wishes'
import { writtenSo } from './reading/written-so'
import type { Thinking } from './thinking'

/** How likely a skill has to be, and how much more so than any other; a change is not to be guessed. */
const [LIKELY, SURELY, BEYOND_DOUBT, AHEAD, IN_ITS_WORDS] = [0.5, 0.8, 0.97, 0.3, 0.6]

/** "Amar ajker hajira" isn't that of all who came. */
const isOfAsker = (request: Request, skill: Skill) =>
  isOfSeveral(skill) && !request.groups.length && isAboutMe(request)

/** A word that isn't explained counts less where so much more than enough speaks for a skill. */
const WELL = 1.33
/** A change is proposed only where more speaks for it. */
const MORE = 1.05

/** What is wanted of somebody who says it in words of their own, by what was learned from all that people say. */
export function inOtherWords(thinking: Thinking): Use[] {
  const { call, turn, index, request } = thinking
  const [best, next] = withAllNamed(thinking, likelySkillsFor(index, request))
  const skill = best?.skill
  if (!skill || !turn.skills.includes(skill)) return []
  if (!changes(call, skill) && !isAskedSo(index, request, skill)) return []
  if (skill.by === 'notices.save' && DOES_WITH_ALL.test(request.text)) return []
  const isChange = changes(call, skill)
  if (!isSupported(index, request, skill, isChange ? MORE : 1)) return []
  const isWish = isChange || wantsItDone(index, request)
  const enough = beginsWithName(index, request) ? BEYOND_DOUBT : isWish ? SURELY : LIKELY
  if (best.chance < enough || (SUPPOSES.test(request.text) && !skill.guides)) return []
  const match = asFor(call, index, request, skill)
  // where nothing else here comes near, its own words decide
  const isAhead =
    best.chance - (next?.chance ?? 0) > AHEAD ||
    (!isChange && !next?.skill && (match?.score ?? 0) > IN_ITS_WORDS)
  // "called Noor Fashion", "not interested, price too high": neither is all of it
  const isWhole = match && !asksFirst(skill, match.values) && isToldWhole(request, skill)
  if (isChange && isAhead && isWhole) return [{ ...toUse(skill, match.values), isGuess: true }]
  if (
    !match ||
    !isAhead ||
    match.isOfAll ||
    isOfAsker(request, skill) ||
    isOfOthers(index, request, match) ||
    namesOnly(request, isChange)
  )
    return []
  const use = toUse(skill, match.values)
  if (isChange) return isPlainWish(index, request, match) ? [use] : []
  const isClear = best.chance > SURELY && isSupported(index, request, skill, WELL)
  return !isClear && isHalfExplained(thinking, match, use) ? [] : [use]
}

/**
 * "Harun busy chilo, bikale call dite bolse": what a skill reads all of is told, so that neither a “not” nor what is past turns a wish
 * around.
 */
export const isToldWhole = (request: Request, { guides, readsAll }: Skill) =>
  !guides && !request.isQuestion && readsAll?.(request.text) !== undefined && !isOrderOnCondition(request)

/** "Make a task for Tanvir to sign it unless Karim is back" */
const isOrderOnCondition = (request: Request) => tellsToChange(request) && hasCondition(request)

/** "How much do we owe?" names no supplier, so that it asks for all that is owed rather than for what one of them gets. */
function withAllNamed({ call, index, request }: Thinking, likely: Likely[]): Likely[] {
  const [first, second, ...others] = likely
  if (!first?.skill || !second?.skill) return likely
  const lacksName = ({ skill }: Likely) =>
    asksFirst(skill, skill && asFor(call, index, request, skill)?.values)
  if ([first, second].some(one => one.skill && changes(call, one.skill))) {
    // "the machine didn't take my finger, came at 8" names nobody else whose times are to be corrected
    const isOwn = index.isForAsker(first.skill) && first.skill.module === second.skill.module
    return isOwn && !request.people.length && !lacksName(first) && lacksName(second)
      ? [{ ...first, chance: first.chance + second.chance }, ...others]
      : likely
  }
  const [named, ...more] = [first, second].filter(one => !lacksName(one))
  return named && !more.length && named.chance > WORTH_IT
    ? [{ ...named, chance: first.chance + second.chance }, ...others]
    : likely
}

const WORTH_IT = 0.15

/**
 * "Gari r fitness kobe shesh" has a little of how people ask for projects, and nobody asks for those with a vehicle: where it's
 * also far from sure that they mean it, they are asked.
 */
const isHalfExplained = (thinking: Thinking, { skill }: Match, use: Use) =>
  strangeWords(thinking, skill, use).length > 0

/** "Put everyone on 7 to 4 tomorrow" is no notice of “on 7 to 4”. */
const DOES_WITH_ALL =
  /^(?:(?:please|pls|can you|could you|and) )*(?:put|move|shift|switch|swap|transfer|assign|schedule|add|change|give) (?:every ?(?:one|body)|all of them|them all)(?!\p{L})/iu

/** "What happens if I work on Friday?" isn't answered by who works then. */
const SUPPOSES = /(?<![\p{L}\p{M}])(?:jodi|যদি|what (?:happens )?if)(?![\p{L}\p{M}])/iu

/** "Sumi aj keno ashe nai" isn't about all who came, though nobody here is called Sumi. */
export function beginsWithName(index: SkillIndex, request: Request) {
  const [first] = request.words
  return (
    first !== undefined &&
    !inSpan(request, first) &&
    !saysLittle(first) &&
    !index.meant(first).length &&
    !isKnownWord(index, first)
  )
}

/** "Karim" says nothing of what they want to know, and "sorry, Monday" nothing of what is to be done. */
const namesOnly = (request: Request, isChange: boolean) =>
  !request.isQuestion &&
  (isChange || !request.days.length) &&
  request.words.every(word => inSpan(request, word) || (saysLittle(word) && !asks(word)))

/** "I came at 8, the machine didn't take it": why they want it denies nothing of that. */
export function withoutReason({ text, words }: Request, { skill, values }: Match) {
  const reasons = slotsOf(skill).flatMap(([name, { aside }]) => {
    const at = aside && values[name] ? text.indexOf(values[name]) : -1
    return at < 0 ? [] : [spanOf(values[name] ?? '', at)]
  })
  return words.filter(word => !isAmong(reasons, word))
}

/** Neither asks about it, nor tells that it was done, that somebody else wants it, or that nobody should. */
export function isPlainWish(index: SkillIndex, request: Request, match: Match) {
  const { skill } = match
  const isHim = (word: Word) => meansOther(word) && !request.people.length
  // "I forgot to check out" asks to have it put right
  // so does "I finished it", where people ask for the skill like that
  const isOfDone =
    wordsOf(skill.title).some(isDone) ||
    index.phrasesOf.get(skill)?.some(({ words }) => words.some(isDone) && words.some(isOneself))
  // "Nadia ke dako" and "cutting er lok ke bolo" ask for nobody
  const isToWhom = ({ typed, at }: Word) =>
    /^(?:ke|কে)$/.test(typed) &&
    (request.people.some(({ end }) => end === at - 1) || ALL_OF_THEM.test(request.text.slice(0, at)))
  const why = besideWish(index, request, skill)
  const isWhy = ({ at }: Word) => why !== undefined && at >= why.at && at < why.end
  // "the doctor isn't there" denies nothing of the wish, as "not needed" does
  const isOfThem = why !== undefined && TELLS_OF_THEM.test(why.text)
  const turns = [
    (word: Word) => asks(word) && !isToWhom(word),
    isHim,
    (word: Word) => isNot(word) && !(isOfThem && isWhy(word)),
    (word: Word) => isToldOf(word) && !isWhy(word),
    ...(isOfDone ? [] : [(word: Word) => isDone(word) && !isWhy(word) && !isChoiceOf(skill, word)]),
  ]
  // "Announce to all: no water from 2 to 4" may say anything
  const [said = ''] = request.text.split(/:\s/)
  const [best] = likelySkillsFor(index, request)
  const isSure =
    best?.skill === skill &&
    best.chance > BEYOND_DOUBT &&
    // "na hoile ajke korte bolo", "jara pore nai tader bolo" are for somebody to read
    !isToldSomebody(request.text)
  // "hajira uthe nai", "16 tarikh er chuti lagbe na": without that word it would be another wish, or none, so it turns nothing around
  const isPartOfWish = (word: Word) => {
    if (!isSure || !speaksFor(index, word, skill)) return false
    const words = request.words.filter(one => one !== word)
    const [without] = likelySkillsFor(index, { ...request, words })
    if (without?.skill === skill) return without.chance < (LACKS.test(word.typed) ? BEYOND_DOUBT : SURELY)
    // "chuti lagbe na" alone may as well say that they ask for none
    return !without?.skill || request.days.length > 0
  }
  const words = withoutReason(request, match).filter(({ at }) => at < said.length)
  return (
    !request.isQuestion &&
    !hasCondition(request) &&
    !SAYS.test(request.text) &&
    !isCalledOff(index, request, skill) &&
    !words.some(word => turns.some(turn => turn(word)) && !isPartOfWish(word))
  )
}

/** Tells what didn't happen, and calls nothing off */
const LACKS = writtenSo('^(?:nai|nei|নাই|নেই)$')

const ALL_OF_THEM = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:sh?obai|lok|manush|operator|worker|team|সবাই|লোক|মানুষ|অপারেটর|টিম) $',
)

/** "Cancel my leave on 17 Feb, the doctor moved it": where one half is the wish beyond doubt, the other only tells why. */
function besideWish(index: SkillIndex, request: Request, skill: Skill) {
  const halves = halvesOf(request.text).map(text => spanOf(text, request.text.indexOf(text)))
  if (halves.length !== 2 || halves.some(({ at }) => at < 0)) return undefined
  return halves.find(why => {
    const words = request.words.filter(word => !isAmong([why], word))
    const [best] = likelySkillsFor(index, { ...request, words })
    return best?.skill === skill && best.chance > BEYOND_DOUBT
  })
}

/** "Earned" leave */
const isChoiceOf = (skill: Skill, { typed }: Word) =>
  slotsOf(skill).some(([, { options = {} }]) => Object.values<string[]>(options).flat().includes(typed))

/** "Cancel the call with Golam" plans none: only what people ask for with such a word calls something off. */
export const isCalledOff = (index: SkillIndex, { text }: Request, skill: Skill) =>
  CALLS_OFF.test(text.split(/:\s/)[0] ?? '') && !CANCEL.some(word => isSaidFor(index, word, skill))

const CALLS_OFF =
  /^(?:(?:please|pls|can you|could you|i want to|i need to) )*(?:cancel|call off)(?!\p{L})|(?<!\p{L})(?:batil|cancel|বাতিল) (?:kor|কর)[\p{L}\p{M}]*(?: (?:d[aeoi]\p{L}*|দ[\p{L}\p{M}]*))?[\s.!।]*$/iu
const CANCEL = wordsOf('cancel cancelled batil বাতিল')

/** "I told Karim", "I might need it", "chuti chai bolechilo" */
const isToldOf = ({ typed }: Word) =>
  /^(?:told|said|asked|wanted|had|could|will|might|maybe|every|.*(?:chh?|s)ilo)$/.test(typed)

const isOneself = ({ typed }: Word) => /^(?:i|.*ছি)$/.test(typed)

/** "Chuti cancel hoise" */
const isDone = ({ typed, isPast }: Word) => isPast || DONE.test(typed)

const DONE =
  /^(?:forgotten|(?:ho[iy]?e?|kor|di|ni|bol|ja?na|lik|patha[iy]?e?)(?:chh?|s)(?:i|e|en)|(?:হ|কর|দি|নি|বল).*েছ(?:ি|ে|েন))$/

/** "Karim says: approve it" */
const SAYS = /\bsays?(?::| that\b)/i

/**
 * "Whose letters were due last year?", "Does Karim get a letter?", "Who in Sales is off?", "Aarong owes us how much?": the skill tells only how it is now, of
 * nobody by name, or of everybody.
 */
export function isOfOthers(index: SkillIndex, request: Request, match: Match) {
  const isThing = (word: Word) =>
    index.kindsOf.has(word.stem) &&
    !speaksFor(index, word, match.skill) &&
    !inSpan(request, word) &&
    !isGiven(match, word.typed)
  return (
    request.days.some(day => isAnotherTime(match, day)) ||
    [...request.people, ...request.things].some(({ text }) => !isGiven(match, text)) ||
    request.words.some(isThing) ||
    namesStranger(index, request, match)
  )
}

export const isAnotherTime = (match: Match, day: Request['days'][number]) =>
  !isGiven(match, day.text) && !isUnderstood(match.skill, day)

/** "Aarong owes us how much?" isn't answered by what everybody owes. */
export const namesStranger = (index: SkillIndex, request: Request, match: Match) =>
  request.words.some(
    word =>
      /^\p{Lu}\S{3}/u.test(request.text.slice(word.at)) &&
      !isKnownWord(index, word) &&
      !inSpan(request, word) &&
      !isGiven(match, word.typed),
  )

const isGiven = ({ values }: Match, text: string) => Object.values(values).some(value => value.includes(text))

/** "Does my salary come this week?" is about this month's, and what knows no days tells how it is now. */
function isUnderstood(skill: Skill, { isToday, isNow, isOneMonth }: Request['days'][number]) {
  const kinds = slotsOf(skill).flatMap(([, { kind, form }]) => (isTime(kind) && !form ? kind : []))
  return isForAnyDay(skill) || isToday || (isNow && (kinds.includes('month') ? isOneMonth : !kinds.length))
}
