import { justLookedUp } from '../after-answer/last-used'
import type { Use } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "Is Moriom's leave on 22 February approved?", "approve it": that leave, and no other of hers that waits. */
export function onDaysTold(thinking: Thinking, use: Use): Use {
  const before = justLookedUp(thinking)
  const { when } = before?.values ?? {}
  const typed = thinking.turn.messages.findLast(({ who }) => who === 'person')?.text ?? ''
  const isIt = use.skill === 'leave_approve' && !use.values.when && IT.test(comparable(typed))
  return isIt && when && before?.skill.name === 'leave_taken'
    ? { ...use, values: { ...use.values, when } }
    : use
}

const IT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:approve (?:it|that|this)|(?:[eo]|sh?e)ta|(?:[এও]|সে)টা)(?![\\p{L}\\p{M}])',
)
