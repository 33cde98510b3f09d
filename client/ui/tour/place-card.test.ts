/*
 * Pins down where the tour's card lands for given anchors, window sizes and card heights, and
 * which side its arrow takes. The numbers follow from a padding of 6 around the anchor, a gap of
 * 14 and a margin of 12.
 */
import { expect, test } from 'vitest'
import { placeTourCard, tourArrow } from './place-card'
import type { Rectangle } from './tour-anchors'

const CARD = { width: 340, height: 220 }
const WIDE = { width: 1280, height: 800 }
const PHONE = { width: 390, height: 844 }
const box = (left: number, top: number, width: number, height: number): Rectangle => ({
  left,
  top,
  width,
  height,
})

// To the right: the anchor ends at 300, and 300 + 6 + 14 = 320. To the left: 1000 - 6 - 14 - 340 =
// 640. The top is the anchor's less the padding, 94.
test.each<[string, Rectangle | undefined, { left: number; top: number }, string | undefined]>([
  ['in the middle without an anchor', undefined, { left: 470, top: 290 }, undefined],
  ['to the right when there is room', box(100, 100, 200, 40), { left: 320, top: 94 }, 'left'],
  ['to the left at the right edge', box(1000, 100, 200, 40), { left: 640, top: 94 }, 'right'],
  ['below what spans the window', box(0, 100, 1280, 40), { left: 12, top: 160 }, 'top'],
  ['above what spans the bottom', box(0, 600, 1280, 200), { left: 12, top: 360 }, 'bottom'],
])('%s', (_where, anchor, place, side) => {
  const placed = placeTourCard(anchor, CARD, WIDE)
  expect(placed.card).toMatchObject(place)
  expect(tourArrow(placed)?.side).toBe(side)
})

test('what fills the window is covered as little as can be, without an arrow', () => {
  // The lit part ends at 706 and no side has room. The lowest top that keeps the margin is 800 -
  // 220 - 12 = 568, where the overlap is smallest.
  const placed = placeTourCard(box(0, 0, 1280, 700), CARD, WIDE)
  expect(placed.card.top).toBe(568)
  expect(tourArrow(placed)).toBeUndefined()
})

test('a window lower than the card shows how it begins', () => {
  const low = { width: 1280, height: 200 }
  for (const anchor of [box(100, 20, 200, 40), box(100, 150, 200, 40), box(0, 0, 1280, 180)])
    expect(placeTourCard(anchor, CARD, low).card.top).toBe(12)
})

test('on a phone the card takes the other half, and only what it leaves free is lit', () => {
  // The lit part would run from 94 to 806, with more room above it than below. The card ends at
  // 236, so after a clearance of 8 the light starts at 244 and is 562 high.
  expect(placeTourCard(box(0, 100, 390, 700), CARD, PHONE)).toEqual({
    card: box(12, 16, 366, 220),
    hole: box(-6, 244, 402, 562),
  })
  expect(placeTourCard(box(0, 0, 390, 560), CARD, PHONE).hole).toEqual(box(-6, -6, 402, 572))
  // The card starts at 208, which leaves the light 194 to 200: too thin a strip to show.
  expect(placeTourCard(box(0, 200, 390, 20), { width: 366, height: 620 }, PHONE).hole).toBeUndefined()
})
