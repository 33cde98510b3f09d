/*
 * Counts chimes through a fake `Audio` whose `play` always rejects, so a refusal by the browser is
 * covered too.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { playDing, setNotifySound } from './notify-sound'

const played = vi.fn(() => Promise.reject(new Error('nobody touched the page yet')))
vi.stubGlobal(
  'Audio',
  class {
    play = played
  },
)
beforeEach(() => {
  localStorage.clear()
  played.mockClear()
  vi.useFakeTimers()
})

test('one chime for all tabs in 2.5 seconds, unless somebody asks for it', () => {
  playDing()
  vi.advanceTimersByTime(2_499)
  playDing()
  expect(played).toHaveBeenCalledTimes(1)
  // A forced chime doesn't store its time: 2,500 ms after the first one, the next call plays
  // again.
  playDing(true)
  vi.advanceTimersByTime(1)
  playDing()
  expect(played).toHaveBeenCalledTimes(3)
})

test('switched off, it only plays when asked for', () => {
  setNotifySound(false)
  playDing()
  expect(played).not.toHaveBeenCalled()
  playDing(true)
  expect(played).toHaveBeenCalledTimes(1)
})
