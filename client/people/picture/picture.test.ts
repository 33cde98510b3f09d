/*
 * Checks the crop arithmetic and the rules for taking a figure to another tab, without rendering
 * anything.
 */
import { expect, test } from 'vitest'
import { CROP_MAX_ZOOM, type CropView, heldInside, turned, UNTOUCHED, zoomedTo } from './crop-view'
import { firstFigure, onTab, tabOf } from './figure-parts'

const SIDE = 300
const pulled = (size: [number, number], view: Partial<CropView> = {}) => {
  // Pulls far beyond the limits, right and up, so what comes back are the limits themselves.
  const { x, y } = heldInside({ ...UNTOUCHED, x: 999, y: -999, ...view }, size, SIDE)
  // With no room to move the offset can be -0, which toEqual tells apart from 0.
  return [x, y].map(offset => Math.round(offset) || 0)
}

test('a photo always covers the square that cuts it', () => {
  // Scale is 1 here, which leaves (600 - 300) / 2 = 150 sideways and nothing vertically.
  expect(pulled([600, 300])).toEqual([150, 0])
  expect(pulled([300, 600])).toEqual([0, -150])
  expect(pulled([600, 300], { turns: 1 })).toEqual([0, -150])
  expect(pulled([300, 300], { zoom: 2 })).toEqual([150, -150])
})

test('zooming keeps the middle where it is, turning goes back to it', () => {
  const view = { zoom: 2, x: 40, y: -20, turns: 3 }
  // The factor is 3 / 2, so 40 becomes 60 and -20 becomes -30.
  expect(zoomedTo(view, 3)).toMatchObject({ zoom: 3, x: 60, y: -30 })
  expect([zoomedTo(view, 9).zoom, zoomedTo(view, 0).zoom]).toEqual([CROP_MAX_ZOOM, 1])
  expect(turned(view)).toEqual({ zoom: 2, x: 0, y: 0, turns: 0 })
})

test('a figure loses its beard and takes on hair as it goes to another tab', () => {
  const man = { ...firstFigure('m'), beard: 'variant03', use: 'photo' as const }
  const woman = onTab(man, 'f')
  expect(woman).toEqual({ ...firstFigure('f'), use: 'figure' })
  // The beard doesn't come back on returning.
  expect(onTab(woman, 'm')).toEqual(firstFigure('m'))
  expect([tabOf(man, 'f'), tabOf({ hair: 'hat' }, 'm'), tabOf({}, 'm')]).toEqual(['m', '', 'm'])
})
