/*
 * Tests which anchor a tour picks and the figures from the shape helpers. The DOM here has no
 * layout of its own to go by, so the boxes of elements are faked, and the mocks and the markup are
 * cleared after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { findTourAnchor, overlapArea, roundedRectPath } from './tour-anchors'

afterEach(() => {
  document.body.innerHTML = ''
  vi.restoreAllMocks()
})

test('a tour points at the first anchor that can be seen', () => {
  document.body.innerHTML =
    '<div style="opacity: 0"><i data-tour="add"></i></div><i data-tour="add" id="seen"></i>'
  const box = { left: 0, top: 0, width: 10, height: 10 }
  // Both anchors get the same 10 by 10 box, so only the faded parent can rule out the first.
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue([box] as unknown as DOMRectList)
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(box as DOMRect)
  vi.stubGlobal('CSS', { escape: (text: string) => text })
  expect(findTourAnchor({ at: 'add' })?.id).toBe('seen')
  expect(findTourAnchor({})).toBeUndefined()
})

test('the shapes of a tour', () => {
  const box = (left: number, top: number) => ({ left, top, width: 10, height: 10 })
  expect(overlapArea(box(0, 0), box(6, 8))).toBe(8)
  expect(overlapArea(box(0, 0), box(20, 0))).toBe(0)
  // The radius of 12 is cut to 5, half the height of 10, which leaves 30 of straight line on top
  // and 0 down the side.
  expect(roundedRectPath(0, 0, 40, 10, 12)).toMatch(/^M5 0h30a5 5 0 0 1 5 5v0/)
})
