import { expect, test, vi } from 'vitest'
import { lazyPages } from './lazy-pages'
import type { Navigation } from './navigation'

test('a page whose code is gone says so once, and is asked for again at the next visit', async () => {
  const start = vi.fn(() => Promise.reject(new Error('gone')))
  const pages = lazyPages({ pages: new Map([['home', { load: start }]]) } as unknown as Navigation)

  await expect(pages.load('home')).rejects.toThrow('gone')
  // React draws the page anew after each answer: a new promise each time would never end
  await expect(pages.load('home')).rejects.toThrow('gone')
  expect(start).toHaveBeenCalledTimes(1)

  await pages.whenLoaded('home')
  expect(start).toHaveBeenCalledTimes(2)
})
