import type { Skill } from '../../../kernel/skill'
import { GOES_ON } from '../after-answer/follow-up'
import { isJustBefore } from '../after-answer/how-it-stands'
import { changes } from '../changes'
import { inOtherWords } from '../in-other-words'
import { isSupported, likelySkillsFor } from '../learned'
import { seesOthers } from '../names/whose'
import type { Thinking } from '../thinking'
import { DOUBTED, HARDLY, LIKELY, SURELY } from './how-likely'
import { asksOfStranger, type Match } from './match-skill'
import { WORD_FOR_WORD } from './meant'
import type { Request } from './read-request'
import { isOwn as saysMine } from './read-words'
import { asksFirst, slotsOf } from './slots-of'
import { spanOf } from './spans'
import { isAskedSo } from './way-of-asking'
import { tellsToChange } from './wishes'

/** The words fit, and yet people who type such a thing mean something else. */
export function isDoubted(thinking: Thinking, match: Match) {
  const { skill, score, isTakenAsOwn } = match
  const { call, index, request, turn, last } = thinking
  const likely = likelySkillsFor(index, request)
  const [best] = likely
  // whoever sees only their own asks about that, with or without "my", unless somebody has to be named or they ask for the rules
  const isOwn =
    isTakenAsOwn && !seesOthers(call) && !best?.skill?.guides && !slotsOf(skill).some(isWhomItIsFor)
  // "amar kon training baki ase" isn't answered by everybody's, in whatever words those are asked for
  const isOfAsker =
    request.words.some(word => saysMine(word)) &&
    !request.groups.length &&
    best?.skill &&
    best.chance > SURELY &&
    index.isForAsker(best.skill) &&
    !index.isForAsker(skill)
  if (isOfAsker && !changes(call, skill)) return true
  if (!best || score > WORD_FOR_WORD || isOwn) return false
  if (isOtherChange(thinking, match)) return true
  // those take a plain wish anyway, and may hold a message about anything
  if (changes(call, skill) || (best.skill && asksOfStranger(request, match))) return false
  if (!isAskedSo(index, request, skill)) return true
  // what goes on with the last says little by itself, such as "lav?", and whatever is searched for may have any name
  const isNext = request.words.length < 3 && best.skill === skill && isJustBefore(turn, last)
  const isShort = isNext || GOES_ON.test(request.text) || skill.name === 'find'
  if (!isShort && !isSupported(index, withNamed(request, match), skill)) return true
  // "Pay Jamuna 5,000" isn't answered with what they got before
  if (!best.skill && tellsToChange(request)) return true
  const chance = likely.find(one => one.skill === skill)?.chance ?? 0
  // "How much do we owe?" names no supplier
  if (asksFirst(skill, match.values) && inOtherWords(thinking).some(use => use.skill !== skill.name))
    return true
  if (chance > DOUBTED * best.chance) return false
  // "Can I have Friday off?" may be a wish, and asks nothing about the roster
  if (best.skill && changes(call, best.skill)) return best.chance > LIKELY
  return best.skill ? inOtherWords(thinking).length > 0 : best.chance > SURELY
}

const isWhomItIsFor = ([, { kind, question }]: ReturnType<typeof slotsOf>[number]) =>
  kind === 'person' && question !== undefined

/** "Reject Ashraf's leave request" turns down no applicant: nearly all who say such a thing want another change. */
function isOtherChange({ call, index, request }: Thinking, { skill, values }: Match) {
  // "Tell Karim I need Friday off": a message may be about anything
  if (
    slotsOf(skill).some(([name, { kind, names, form }]) => kind === 'text' && !names && !form && values[name])
  )
    return false
  const likely = likelySkillsFor(index, request)
  const [best] = likely
  // what is only declined on its page is a wish all the same
  const isWanted = best?.skill && (changes(call, best.skill) || best.skill.guides)
  if (!changes(call, skill) || !isWanted || best.chance < SURELY) return false
  // "I forgot to check out, please fix it" names nobody whose day that was
  const isOfNobody = slotsOf(skill).some(slot => isWhomItIsFor(slot) && !values[slot[0]])
  return (likely.find(one => one.skill === skill)?.chance ?? 0) < (isOfNobody ? DOUBTED : HARDLY)
}

/** "What did Rafi say about labels?": whatever they name for a skill says nothing against it. */
export function withNamed(
  request: Request,
  { skill, values }: { skill: Skill; values: Record<string, unknown> },
): Request {
  const named = slotsOf(skill).flatMap(([name, { kind }]) => {
    const text = kind === 'text' && values[name] ? String(values[name]) : undefined
    const at = text ? request.text.indexOf(text) : -1
    return text && at >= 0 ? [spanOf(text, at)] : []
  })
  return named.length ? { ...request, named } : request
}
