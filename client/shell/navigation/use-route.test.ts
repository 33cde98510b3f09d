/*
 * Starts `useRoute` on a history whose top entry belongs to an overlay, as after a reload, and
 * checks the current entry and where Back leads.
 */
import { act, renderHook } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useRoute } from './use-route'

const historyToSettle = () => act(() => new Promise(resolve => setTimeout(resolve, 150)))

test('after a reload with a dialog open, Back leads to the page before', async () => {
  const entry = { sk: 'k', dir: 'fade', params: {} }
  history.replaceState({ ...entry, vkx: 0, page: 'people.directory' }, '', '?go=people.directory')
  history.pushState({ ...entry, vkx: 1, page: 'time.leave' }, '', '?go=time.leave')
  // The overlay's entry repeats `vkx` 1 of the page beneath it, so the hook starts at index 1 and
  // knows nothing of entry 0.
  history.pushState({ ...entry, vkx: 1, page: 'time.leave', layer: 7 }, '')

  const { result } = renderHook(() =>
    useRoute({
      params: {},
      allows: () => true,
      isPhoneDetail: () => false,
      labelOf: page => page,
      whenPageLoaded: () => undefined,
    }),
  )
  expect([result.current.route.page, result.current.labels.back]).toEqual(['time.leave', 'the last page'])
  await historyToSettle()
  expect(history.state).toMatchObject({ vkx: 1, page: 'time.leave' })
  expect(history.state.layer).toBeUndefined()

  // Index 1 has something before it, so `back` steps through history and `home` goes unused.
  act(() => result.current.back('home'))
  await historyToSettle()
  expect(result.current.route.page).toBe('people.directory')
})
