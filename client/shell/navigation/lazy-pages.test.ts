/*
 * Checks two promises of lazyPages: a failed load is remembered until the next visit, and fetching
 * ahead waits for a connection.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { lazyPages } from './lazy-pages'
import type { Navigation } from './navigation'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('a page whose code is gone says so once, and is asked for again at the next visit', async () => {
  const start = vi.fn(() => Promise.reject(new Error('gone')))
  // Only the pages map is read here, so a bare map can stand in for the whole navigation.
  const pages = lazyPages({ pages: new Map([['home', { load: start }]]) } as unknown as Navigation)

  await expect(pages.load('home')).rejects.toThrow('gone')
  // React draws the page anew after each answer: a new promise each time would never end
  await expect(pages.load('home')).rejects.toThrow('gone')
  expect(start).toHaveBeenCalledTimes(1)

  // A visit drops the failed entry and starts again. The second failure is swallowed here, so this
  // line doesn't throw.
  await pages.whenPageLoaded('home')
  expect(start).toHaveBeenCalledTimes(2)
})

test('pages are fetched ahead only while there is a line', async () => {
  vi.useFakeTimers()
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const start = vi.fn(async () => () => null)
  const both = ['home', 'chat'].map(page => [page, { load: start }] as const)
  lazyPages({ pages: new Map(both) } as unknown as Navigation).preloadIdle(['home', 'chat'])
  // Far beyond the 2,500 ms after which fetching ahead begins, so only the missing connection
  // holds it back.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(start).not.toHaveBeenCalled()

  onLine.mockReturnValue(true)
  dispatchEvent(new Event('online'))
  // Leaves time for both pages, as the second starts only after the first has settled.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(start).toHaveBeenCalledTimes(2)
})
