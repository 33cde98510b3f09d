import { changes } from './changes'
import { isOnlyNearest } from './how-sure'
import { questionAlone } from './reading/question-alone'
import type { Thinking } from './thinking'
import { understand } from './understand'

/** "Is Ripon off on Sunday? I need a car": once they have asked, why they ask changes nothing. */
export function beforeReason(thinking: Thinking): Thinking {
  const { call, turn, request, read, asIf } = thinking
  const [asked = '', reason = '', ...others] = request.text.split(/\?+\s*(?=[^\s?])/)
  if (
    !reason ||
    others.length ||
    LIMITS.test(reason) ||
    questionAlone(thinking)?.text.trim() !== asked.trim()
  )
    return thinking
  const { words, groups } = read(reason)
  if (words.length < SENTENCE || groups.length) return thinking
  const alone = asIf(`${asked}?`)
  const uses = understand(alone)
  const isLookedUp = uses.every(({ skill: name }) =>
    turn.skills.some(skill => skill.name === name && !changes(call, skill)),
  )
  return uses.length && isLookedUp && !isOnlyNearest(alone, uses) ? alone : thinking
}

const SENTENCE = 3

/** "Who is late? Only in sewing" */
const LIMITS = /^(?:only|just|from|in|of|for|and|or|not|except|without|but|s(?:h)?udhu|শুধু)(?![\p{L}\p{M}])/iu
