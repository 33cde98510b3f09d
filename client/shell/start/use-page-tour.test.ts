/*
 * Mounts usePageTour before its page's tour is registered, then expects startTour to call play
 * with that page's key.
 */
import { renderHook } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { registerTour, startTour } from '../../ui/tours'
import { usePageTour } from './use-page-tour'

test('a tour that comes after its page opened can be started', () => {
  const play = vi.fn()
  renderHook(() => usePageTour({ page: 'access', params: {} }, play))
  registerTour('access', 'Roles and access', [])
  startTour()
  expect(play).toHaveBeenCalledWith('access')
})
