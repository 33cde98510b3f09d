import type { Skill } from '../../kernel/skill'
import type { Use } from './engine'
import { isTurnedFor } from './learned'
import { partsOf } from './marks'
import type { Request } from './reading/read-request'
import { comparable, isNot, type Word, wordsOf } from './reading/read-words'
import { isAmong } from './reading/spans'
import { writtenSo } from './reading/written-so'
import type { Thinking } from './thinking'
import { isOfVerb, type Turned, turnedIn } from './turned'
import { limitIn } from './within-limit'

/**
 * What a question turns around, narrows down or makes a condition of, though nobody asks for this skill so: “which orders have not
 * started?” isn't answered by all orders, nor “who joined after Shirin?” by who joined.
 */
export function turnedLeft({ index, request }: Thinking, skill: Skill, use: Use, answer = '') {
  const limit = limitIn(request)
  // "desk ship korar age ki ki kaj baki" has a form of its own, which takes what it is before
  const isRead = skill.hears?.(request.text) !== undefined
  const left = turnedIn(partsOf(request)).find(
    turned =>
      !(
        isTurnedFor(index, turned, skill) &&
        tellsSide(turned, answer) &&
        !(BUT.test(request.text.slice(0, turned.at)) && isUntold(turned, answer))
      ) &&
      !(isRead && turned.how in SIDES) &&
      !isGivenSo(request, use, turned) &&
      !isToldSo(turned, answer) &&
      !limit?.includes(request.text.slice(turned.at, turned.end)),
  )
  return left && textOf(request, left)
}

/** "If Rubel is away", "only my team": whoever and whatever stands there was given, while “not Rubel” and “before Rubel” are others. */
function isGivenSo({ groups }: Request, { values }: Use, { how, of }: Turned) {
  if (typeof of !== 'object' || !['if', 'than', 'only'].includes(how)) return false
  const given = Object.values(values).map(value => comparable(String(value)).toLowerCase())
  const group = groups.find(group => isAmong([group], of))?.text.toLowerCase()
  return given.some(value => value === group || value.includes(of.typed))
}

/** "Kader contract ache kintu photo nai": of two things asked, who has no contract tells neither. */
const isUntold = ({ of }: Turned, answer: string) =>
  answer !== '' &&
  typeof of === 'object' &&
  !isOfVerb({ of }) &&
  !wordsOf(comparable(answer)).some(({ stem }) => stem === of.stem)
const BUT = writtenSo('(?<![\\p{L}\\p{M}])(?:but|kintu|কিন্তু)(?![\\p{L}\\p{M}])')

/** People say “after Eid” for whatever is to come: an answer that keeps to it says so. */
const tellsSide = ({ how, of }: Turned, answer: string) =>
  !answer || typeof of === 'string' || !(how in SIDES) || SIDES[how as keyof typeof SIDES].test(answer)
const SIDES = {
  before: /\b(?:before|until|by|first|early|from .+ to)\b/i,
  after: /\b(?:after|from|since|once|later)\b/i,
}

/** "31 people have no contract" tells who has none. */
function isToldSo({ how, of }: Turned, answer: string) {
  if (how !== 'not' || typeof of !== 'object') return false
  return answer.split(/[.\n]/).some(sentence => {
    const words = wordsOf(comparable(sentence))
    return words.some(isNot) && words.some(({ stem }) => stem === of.stem)
  })
}

/** With the whole of a name that stands there */
function textOf({ text, words, people, days, groups, things, firms, named = [] }: Request, turned: Turned) {
  if (typeof turned.of === 'object') return text.slice(turned.at, turned.end)
  const spans = [...people, ...days, ...groups, ...things, ...firms, ...named]
  const isNamed = (word: Word) => isAmong(spans, word)
  const after = words.find(word => word.at >= turned.end && isNamed(word))
  const before = words.findLast(word => word.end <= turned.at && isNamed(word))
  const isBehind = !after || (before && turned.at - before.end < after.at - turned.end)
  const word = isBehind ? before : after
  const span = spans.find(span => word && isAmong([span], word))
  return span
    ? text.slice(Math.min(turned.at, span.at), Math.max(turned.end, span.end))
    : text.slice(turned.at, turned.end)
}
