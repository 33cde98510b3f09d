/*
 * Runs `keepOnlyInk` on small made-up photos: even paper, with or without one dark block.
 */
import { expect, test } from 'vitest'
import { keepOnlyInk } from './ink'

const WIDTH = 40

function photo(paper: number, ink?: number) {
  const pixels = new Uint8ClampedArray(WIDTH * 30 * 4).fill(paper)
  if (ink === undefined) return pixels
  for (let y = 10; y <= 18; y++)
    for (let x = 5; x <= 25; x++) pixels.fill(ink, (y * WIDTH + x) * 4, (y * WIDTH + x) * 4 + 3)
  return pixels
}

test('keeps dark strokes as blue ink and lets the paper go, also in a dim photo', () => {
  // Paper at 170 puts full ink at 60 and below, so strokes of 20 come out solid there too.
  for (const paper of [250, 170]) {
    const pixels = photo(paper, 20)
    expect(keepOnlyInk(pixels, WIDTH)).toEqual({ left: 5, top: 10, right: 25, bottom: 18 })
    // Paper takes the ink's colour as well; only its alpha of 0 hides it.
    expect([...pixels.subarray(0, 4)]).toEqual([28, 43, 90, 0])
    expect([...pixels.subarray((10 * WIDTH + 5) * 4, (10 * WIDTH + 5) * 4 + 4)]).toEqual([28, 43, 90, 255])
  }
})

// At 250 nothing is darker than the paper; at 10 the limit for ink falls below 0, which no grey
// can reach.
test.each([
  ['blank paper', 250],
  ['a photo too dark to tell', 10],
])('finds no signature on %s', (_, paper) => {
  expect(keepOnlyInk(photo(paper), WIDTH)).toBeUndefined()
})
