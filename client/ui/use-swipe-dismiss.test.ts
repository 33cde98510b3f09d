/*
 * Plays touches on a panel 600 px high and checks whether `onDismiss` is called. Each row gives
 * the finger's move in `by`, the time before it lifts in `ms` and the element it starts on in
 * `from`. The clock is fake, so the time passes without waiting.
 */
import { renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useSwipeDismiss } from './use-swipe-dismiss'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

// A third of 600 is 200, so when slow 150 px stay and 210 leave. A quick move needs less: 50 px in
// 60 ms leave, 30 px in 10 ms don't. The pull to the side also goes 210 down, yet 200 aside rule
// it out.
test.each([
  { swipe: 'a slow pull of less than a third', by: [0, 150], ms: 900, leaves: false },
  { swipe: 'a slow pull of more than a third', by: [0, 210], ms: 900, leaves: true },
  { swipe: 'a flick', by: [0, 50], ms: 60, leaves: true },
  { swipe: 'a nudge, however quick', by: [0, 30], ms: 10, leaves: false },
  { swipe: 'a pull to the side', by: [200, 210], ms: 100, leaves: false },
  { swipe: 'a flick that begins on a field', by: [0, 300], ms: 100, from: 'input', leaves: false },
  { swipe: 'a flick in a list that is scrolled down', by: [0, 300], ms: 100, from: 'li', leaves: false },
])('$swipe: the panel leaves: $leaves', ({ by: [x = 0, y = 0], ms, from = 'h2', leaves }) => {
  const panel = document.createElement('div')
  panel.innerHTML = '<h2></h2><input><ul style="overflow-y:auto"><li></li></ul>'
  Object.defineProperty(panel, 'offsetHeight', { value: 600 })
  // The list stands 40 px down, so a finger moving down on it still has content to scroll back.
  Object.defineProperties(panel.querySelector('ul'), {
    scrollHeight: { value: 900 },
    scrollTop: { value: 40 },
  })
  const onDismiss = vi.fn()
  renderHook(() => useSwipeDismiss(panel, { dir: 'down', enabled: true, onDismiss }))

  const touch = (type: string, ...touches: object[]) =>
    panel.querySelector(from)?.dispatchEvent(Object.assign(new Event(type, { bubbles: true }), { touches }))
  touch('touchstart', { clientX: 0, clientY: 0 })
  touch('touchmove', { clientX: x, clientY: y })
  vi.advanceTimersByTime(ms)
  touch('touchend')
  vi.advanceTimersByTime(200)
  expect(onDismiss).toHaveBeenCalledTimes(leaves ? 1 : 0)
  vi.advanceTimersByTime(400)
  // Whether the panel left or not, no inline transform or drag mark may remain 600 ms after the
  // release.
  expect([panel.style.transform, panel.dataset.dragged]).toEqual(['', undefined])
})
