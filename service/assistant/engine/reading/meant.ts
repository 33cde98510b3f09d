import type { ReadCall } from '../../../kernel/call'
import { changes } from '../changes'
import type { Thinking } from '../thinking'
import { ALMOST_NOTHING, type Match } from './match-skill'
import { slotsOf } from './slots-of'

/** The skill whose words fit what was said, where no other may be meant as well */
export function meant({ call, turn }: Pick<Thinking, 'call' | 'turn'>, close: Match[]) {
  const sure = close.filter(({ isSure }) => isSure)
  const isFor = ({ skill }: Match) => turn.skills.includes(skill)
  const [best, next] = sure
  if (!best || isWeak(call, best, close)) return undefined
  // of two that fit alike, such as for a team and for everybody, the one that they may have
  if (!isFor(best))
    return sure.find(one => isFor(one) && best.score - one.score < NEARLY && !changes(call, one.skill))
  // "Tell Karim I will be late" has the words of a question about him, and says what to do
  const told = sure.find(one => isFor(one) && changes(call, one.skill))
  if (told && !changes(call, best.skill) && best.score - told.score < 2 * NEARLY) return told
  const isOpen =
    next && best.score - next.score < NEARLY && [best, next].every(({ skill }) => changes(call, skill))
  return isOpen ? undefined : best
}

/** Two changes that fit nearly alike leave it open which is meant. */
const NEARLY = 0.05

/**
 * Where little fits, whatever fits as well may be meant: "Whose salary is pending?" isn't "Whose salary went up?" And "Whose
 * leave is left?" isn't about requests, as it is asked in the words of one's own leave.
 */
const isWeak = (call: ReadCall, best: Match, close: Match[]) =>
  best.score < TOO_WEAK ||
  close.some(
    one =>
      one !== best &&
      !changes(call, one.skill) &&
      (one.isOther
        ? best.isOpen && one.score > best.score + NEARLY && one.chance > best.chance
        : best.score < WEAK &&
          one.score > best.score - NEARLY &&
          one.misses - best.misses < ALMOST_NOTHING &&
          !one.isAnybodys &&
          !isInOwnWords(one)),
  )

/** Anything may be what people fill in in their own words. */
export const isInOwnWords = ({ skill, values }: Match) =>
  slotsOf(skill).some(([name, { kind }]) => kind === 'text' && values[name])

const [TOO_WEAK, WEAK] = [0.56, 0.7]

/** Such a score has whatever is asked for in just its own words. */
export const WORD_FOR_WORD = 0.95
