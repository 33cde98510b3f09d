/*
 * Puts a plain EventTarget in the place of visualViewport and reads both custom properties from
 * the root element after each resize.
 */
import { expect, test, vi } from 'vitest'
import { followVisibleViewport } from './visible-viewport'

test('panels make room for a keyboard that covers the page, not for somebody who zooms in', () => {
  const viewport = Object.assign(new EventTarget(), { height: 800, offsetTop: 0, scale: 1 })
  vi.stubGlobal('visualViewport', viewport)
  vi.stubGlobal('innerHeight', 800)
  followVisibleViewport()
  const after = (change: Partial<typeof viewport>) => {
    Object.assign(viewport, change).dispatchEvent(new Event('resize'))
    const { style } = document.documentElement
    return [style.getPropertyValue('--kb'), style.getPropertyValue('--vvh')]
  }
  // 800 − 464.4 leaves 335.6 covered, which rounds to 336.
  expect(after({ height: 464.4 })).toEqual(['336px', '464px'])
  // At scale 2 the missing 400 pixels count as zoom, so both properties are removed.
  expect(after({ height: 400, scale: 2 })).toEqual(['', ''])
  expect(after({ height: 800, scale: 1 })).toEqual(['', ''])
})
