/*
 * Drives the cloud with faked time and a stubbed canvas, and counts the pictures put on it and the
 * frames asked for.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { startCloud } from './cloud'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

it('asks for few frames while it drifts, and rests while somebody types', () => {
  vi.useFakeTimers()
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  )
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(private tell: (entries: { isIntersecting: boolean }[]) => void) {}
      observe() {
        // Answers in a later turn, as a browser's observer does, not while `observe` still runs.
        setTimeout(() => this.tell([{ isIntersecting: true }]))
      }
      disconnect() {}
    },
  )
  const putImageData = vi.fn()
  const createImageData = (width: number, height: number) => ({
    ...{ width, height, data: new Uint8ClampedArray(width * height * 4) },
  })
  const canvas = document.createElement('canvas')
  canvas.getContext = vi.fn(() => ({ putImageData, createImageData })) as never
  const frames = vi.spyOn(globalThis, 'requestAnimationFrame')
  const stop = startCloud(canvas, 'light', { seed: 2, cell: 3, focus: [0.7, 0.4], spread: 0.3, strength: 1 })

  vi.advanceTimersByTime(1_000)
  const drawn = putImageData.mock.calls.length
  // A redraw every 70 ms makes about 14 in a second, which fits both bounds; a frame for each
  // refresh of a screen, about 60, would break the upper one.
  expect(drawn).toBeGreaterThan(8)
  expect(frames.mock.calls.length).toBeLessThan(16)

  dispatchEvent(new Event('input'))
  // 900 ms lie within the rest of 1,000 ms after typing; the next 400 lead past its end.
  vi.advanceTimersByTime(900)
  expect(putImageData).toHaveBeenCalledTimes(drawn)
  vi.advanceTimersByTime(400)
  expect(putImageData.mock.calls.length).toBeGreaterThan(drawn)

  stop()
  frames.mockClear()
  vi.advanceTimersByTime(1_000)
  expect(frames).not.toHaveBeenCalled()
})
