import { alikeSkills } from './alike'
import { changes } from './changes'
import type { Use } from './engine'
import { asFor } from './match-skill'
import { type Thinking, toUse } from './thinking'

/** How like a request a skill's sentences have to be, how much more so than those of any other, and what may stay unexplained. */
const SURE = { likeness: 0.35, lead: 0.1, misses: 0.9 }

/**
 * What is wanted of somebody who says it in words of their own. Changes are never taken from there: they take a plain wish.
 */
export function inOtherWords({ call, turn, index, request }: Thinking): Use[] {
  const [best, next] = alikeSkills(index, request)
  if (!best || best.likeness < SURE.likeness || best.likeness - (next?.likeness ?? 0) < SURE.lead) return []
  if (changes(call, best.skill) || !turn.skills.includes(best.skill)) return []
  const match = asFor(call, index, request, best.skill)
  return match && match.misses < SURE.misses && !match.isOther ? [toUse(best.skill, match.values)] : []
}
