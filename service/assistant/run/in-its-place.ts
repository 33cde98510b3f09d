import { isDeepStrictEqual } from 'node:util'
import type { ProposedAct } from '../../kernel/skill'

/**
 * "No, to Priya", once it was given to Rakib: one change from him to her does it, and is undone like any other. Not where what was
 * done and what is wanted concern different things.
 */
export const isInItsPlace = ([back, ...more]: ProposedAct[], [act, ...others]: ProposedAct[]) =>
  Boolean(back?.seen && back.takesBack && act?.undo) &&
  isDeepStrictEqual(back?.seen, act?.seen) &&
  !more.length &&
  !others.length
