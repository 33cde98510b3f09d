import type { Slot } from '../../kernel/skill'
import { alikeSkills } from './alike'
import { changes } from './changes'
import type { Use } from './engine'
import { asFor } from './match-skill'
import { type Thinking, toUse } from './thinking'

/** How like a request a skill's sentences have to be, and how much more so than those of any other. */
const [ALIKE, AHEAD] = [0.45, 0.1]
/** What may stay unexplained of it: a word, but none that turns it around. */
const ONE_WORD = 0.9

/**
 * What is wanted of somebody who says it in words of their own. Changes are never taken from there: they take a plain wish,
 * and a wish for something is no question about it.
 */
export function inOtherWords({ call, turn, index, request, close }: Thinking): Use[] {
  const [best, next] = alikeSkills(index, request)
  if (!best || best.likeness < ALIKE || best.likeness - (next?.likeness ?? 0) < AHEAD) return []
  const { skill } = best
  if (changes(call, skill) || !turn.skills.includes(skill)) return []
  const isWish = request.words.some(({ stem }) => stem === 'need' && !index.wordsOf.get(skill)?.has(stem))
  const match = asFor(call, index, request, skill)
  const isUnclear = match?.isOther || close.some(one => one.skill === skill && one.isAnybodys)
  if (!match || isWish || isUnclear || match.misses >= ONE_WORD) return []
  // "Who can I reach in accounts?" asks for nobody's own number
  const whose = Object.entries<Slot>(skill.takes).find(([, { kind }]) => kind === 'person')?.[0]
  const isAboutOthers = whose && !match.values[whose] && match.misses > 0
  return isAboutOthers ? [] : [toUse(skill, match.values)]
}
