/*
 * Renders the hook anew under different history states to see which value it starts with.
 */
import { act, renderHook } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { useKeptState } from './use-kept-state'

test('an entry of history brings its choices back, a new one starts clean', () => {
  const clean = vi.fn(() => ['all'])
  history.replaceState({ sk: 'first' }, '')
  const page = renderHook(() => useKeptState('people.dir.depts', clean))
  act(() => {
    const [, set] = page.result.current
    // Both changes come before a render, so the second has to build on the first and not on the
    // rendered value.
    set(depts => [...depts, 'sewing'])
    set(depts => [...depts, 'cutting'])
  })
  expect(page.result.current[0]).toEqual(['all', 'sewing', 'cutting'])

  history.replaceState({ sk: 'second' }, '')
  expect(open()).toEqual(['all'])
  clean.mockClear()
  // The same `sk` finds the kept value, whatever else the state holds.
  history.replaceState({ sk: 'first', layer: 3 }, '')
  expect(open()).toEqual(['all', 'sewing', 'cutting'])
  // A kept value is returned before `initial` would be called.
  expect(clean).not.toHaveBeenCalled()

  function open() {
    return renderHook(() => useKeptState('people.dir.depts', clean)).result.current[0]
  }
})
