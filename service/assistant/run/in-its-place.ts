import { isDeepStrictEqual } from 'node:util'
import type { ProposedAct } from '../../kernel/skill'

/**
 * "No, to Priya", once it was given to Rakib: one change from him to her does it, and taking that back leads to whoever had it
 * before both. Nothing where what was done and what is wanted concern different things.
 */
export function inItsPlace([back, ...more]: ProposedAct[], [act, ...others]: ProposedAct[]) {
  const isSame = back?.seen && isDeepStrictEqual(back.seen, act?.seen)
  if (!isSame || !act?.undo || !back.takesBack || more.length || others.length) return undefined
  const [was, earlier] = back.details
  const then = earlier?.v ?? `Also takes back ${was?.v}`
  return { ...act, takesBack: back.takesBack, undo: { ...act.undo, fn: back.fn, args: back.args, then } }
}
