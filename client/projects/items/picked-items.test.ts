/*
 * Checks stepping, picking runs and choosing targets on a fixed order of five items, a to e, by
 * passing each returned state into the next call.
 */
import { expect, test } from 'vitest'
import type { WorkItem } from '../../../model/projects/work'
import { move, NOTHING_PICKED, type Picked, pick, targetsOf } from './picked-items'

const order = [...'abcde'].map(id => ({ id }) as WorkItem)
/**
 * Sorted, so the tests compare what is picked and not in which order it was added.
 */
const ids = ({ ids }: Picked) => [...ids].sort().join('')

test('moves stop at the ends, and begin at the nearer one', () => {
  expect(move(NOTHING_PICKED, order, 1, false).focused).toBe('a')
  expect(move(NOTHING_PICKED, order, -1, false).focused).toBe('e')
  expect(move({ ids: new Set(), focused: 'e' }, order, 1, false).focused).toBe('e')
  // toBe asks for the very same object: with nowhere to go, the state comes back untouched.
  expect(move(NOTHING_PICKED, [], 1, false)).toBe(NOTHING_PICKED)
})

test('a run grows and shrinks from where it began, by keys and by the mouse', () => {
  let state = pick(NOTHING_PICKED, order, 'b', false)
  state = move(state, order, 1, true)
  state = move(state, order, 1, true)
  expect(ids(state)).toBe('bcd')
  // The anchor stays at b while the end goes back from d to c, so d is dropped.
  expect(ids(move(state, order, -1, true))).toBe('bc')
  expect(ids(pick(state, order, 'a', true))).toBe('abcd')
  // With its anchor b out of the order no run can be made, so the press adds just a to the d
  // already picked.
  const folded = order.filter(({ id }) => id !== 'b')
  expect(ids(pick({ ...state, ids: new Set(['d']) }, folded, 'a', true))).toBe('ad')
})

test('an action is for what is picked, unless the keys are elsewhere', () => {
  const picked = new Set(['a', 'b', 'c'])
  expect(targetsOf({ ids: picked, focused: 'd' })).toEqual(['d'])
  expect(targetsOf({ ids: picked, focused: 'a' })).toEqual(['a', 'b', 'c'])
  expect(targetsOf({ ids: picked })).toEqual(['a', 'b', 'c'])
  expect(targetsOf(NOTHING_PICKED)).toEqual([])
})
