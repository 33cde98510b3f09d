import type { Skill, Slot } from '../../kernel/skill'
import { alikeSkills } from './alike'
import { changes } from './changes'
import type { Use } from './engine'
import { turns } from './explain'
import { inSpan } from './fill-slots'
import { likelySkillsFor } from './learned'
import { asFor, type Match } from './match-skill'
import { asks, isNot, meansAll, saysLittle, type Word, wordsOf } from './read-words'
import { kindNamed, type SkillIndex } from './skill-index'
import { slotsOf, type Thinking, toUse } from './thinking'
import { tellsToChange } from './wishes'

/**
 * What is wanted of somebody who says it in words of their own. Changes are never taken from there: they take a plain wish,
 * and a wish for something is no question about it.
 */
export function inOtherWords(thinking: Thinking): Use[] {
  const { call, turn, index, request } = thinking
  const match = mostAlike(thinking) ?? bestInAll(thinking) ?? likeliest(thinking)
  if (!match || changes(call, match.skill) || !turn.skills.includes(match.skill)) return []
  const isWish = request.words.some(
    ({ stem }) => stem === 'need' && !index.wordsOf.get(match.skill)?.has(stem),
  )
  // "Who is the best?" is no question about somebody called so
  const isStranger = slotsOf(match.skill).some(([name, { kind }]) => {
    const named = kind === 'person' && match.values[name]
    return named && named !== 'me' && !request.people.some(({ text }) => text === named)
  })
  return isWish || isStranger ? [] : [toUse(match.skill, match.values)]
}

/** How like a request a skill's sentences have to be, and how much more so than those of any other. */
const [ALIKE, AHEAD] = [0.45, 0.1]
/** What may stay unexplained of it: no word that nobody knows, such as the “password” in “How do I change my password?” */
const ONE_WORD = 0.55

function mostAlike({ call, index, request, close }: Thinking) {
  const [best, next] = alikeSkills(index, request)
  if (!best || best.likeness < ALIKE || best.likeness - (next?.likeness ?? 0) < AHEAD) return undefined
  const { skill } = best
  const match = asFor(call, index, request, skill)
  const isUnclear = match?.isOther || close.some(one => one.skill === skill && one.isAnybodys)
  if (!match || isUnclear || match.misses >= ONE_WORD || !namesKnown(index, match)) return undefined
  // "Who can I reach in accounts?" asks for nobody's own number
  const whose = Object.entries<Slot>(skill.takes).find(([, { kind }]) => kind === 'person')?.[0]
  const isAboutOthers = whose && !match.values[whose] && match.misses > 0
  return isAboutOthers ? undefined : match
}

/** The same where its words and its likeness are taken together: neither is enough, and nothing else comes near. */
const [ENOUGH, FAR_AHEAD] = [0.62, 0.2]

function bestInAll({ call, index, request, close }: Thinking) {
  const [best, next] = close
    .filter(({ skill }) => !changes(call, skill))
    .sort((one, other) => inAll(other) - inAll(one))
  if (!best || inAll(best) < ENOUGH || inAll(best) - (next ? inAll(next) : 0) < FAR_AHEAD) return undefined
  const { skill, misses, isOther, isAnybodys, isTakenAsOwn } = best
  // "Who is our production manager?" isn't about one's own
  const isAboutOthers = isTakenAsOwn && misses > 0
  const isTurned = request.words.some(word => turnsFrom(index, skill, word))
  const isUnclear = [
    ...[isOther, isAnybodys, isAboutOthers, isTurned],
    ...[!namesKnown(index, best), misses >= ONE_WORD],
  ].some(Boolean)
  return isUnclear ? undefined : best
}

/** How likely a skill has to be by what was learned from all sentences: the more, the more of a request it leaves unexplained. */
const isLikely = (chance: number, misses: number) => misses < 1.05 && chance > 0.55 + misses / 3

function likeliest({ call, index, request, close }: Thinking) {
  const [best] = likelySkillsFor(index, request)
  if (!best?.skill || tellsToChange(request)) return undefined
  const { skill, chance } = best
  const match = asFor(call, index, request, skill)
  const isUnclear = match?.isOther || close.some(one => one.skill === skill && one.isAnybodys)
  if (!match || isUnclear || !namesKnown(index, match)) return undefined
  if (!isLikely(chance, match.misses)) return undefined
  // "What did we spend on flowers?" isn't answered with all that was spent
  const isNamed = slotsOf(skill).every(([name, { such }]) => !such || match.values[name])
  const isStrange = (word: Word) =>
    !inSpan(request, word) && !saysLittle(word) && !asks(word) && !index.meant(word).length
  // "Aarong owes us how much", "quality team er ke ke chutite": all of them are no answer
  const isLeftOut = request.words.some(
    word =>
      !inSpan(request, word) &&
      !Object.values(match.values).some(text => text.includes(word.typed)) &&
      ((turnsFrom(index, skill, word) && !isDeniedAnyway(index, skill, word)) ||
        (isStrange(word) && /^\p{Lu}/u.test(request.text.slice(word.at))) ||
        isOther(index, skill, word)),
  )
  const isAbout = request.words.some(
    word =>
      !saysLittle(word) &&
      !asks(word) &&
      [...index.meant(word), ...index.formsOf(word)].some(stem => index.wordsOf.get(skill)?.has(stem)),
  )
  return isAbout && !isLeftOut && (isNamed || !request.words.some(isStrange)) ? match : undefined
}

/** Names something that other skills take, and this one knows nothing of: a department, a kind of cost. */
const isOther = (index: SkillIndex, skill: Skill, word: Word) =>
  index.meant(word).some(stem => index.kindsOf.has(stem)) &&
  !index.meant(word).some(stem => index.wordsOf.get(skill)?.has(stem))

/** "Did the truck arrive?" names no supplier, "Where is the toilet?" no document. */
const namesKnown = (index: SkillIndex, { skill, values }: Match) =>
  slotsOf(skill).every(([name, slot]) => {
    const named = slot.kind === 'text' ? wordsOf(values[name] ?? '') : []
    const isSuch = (stem: string) => index.kindsOf.get(stem)?.includes(kindNamed(slot))
    return !named.length || named.some(word => index.meant(word).some(isSuch))
  })

/** "Pai nai" and পাইনি are the same: in Bangla any word may deny what a skill is asked for as denied. */
const isDeniedAnyway = (index: SkillIndex, skill: Skill, word: Word) =>
  isNot(word) &&
  !/^(?:no|not|never|.*n't)$/.test(word.typed) &&
  [...(index.wordsOf.get(skill) ?? [])].some(stem => isNot({ ...word, typed: stem, stem }))

/** "Joining dates of all", "who is the best": more than the skill is ever asked for. */
const turnsFrom = (index: SkillIndex, skill: Skill, word: Word) =>
  (turns(word) || meansAll(word)) && !index.wordsOf.get(skill)?.has(word.stem)

const inAll = ({ likeness, score, misses }: Match) => likeness + score / 2 - misses / 4
