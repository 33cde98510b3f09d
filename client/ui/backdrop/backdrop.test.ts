/*
 * Pins down the numbers that the drawn cloud rests on: the dither matrix, the noise table and the
 * levels worked out from both.
 */
import { expect, it } from 'vitest'
import { bayer } from './bayer'
import { type CloudSettings, levelsOf } from './cloud'
import { NOISE_TABLE } from './noise-table'

it('spreads the dither over an 8 × 8 square', () => {
  const row = (y: number) => Array.from({ length: 8 }, (_, x) => bayer(x, y))
  expect(row(0)).toEqual([0, 32, 8, 40, 2, 34, 10, 42])
  expect(row(7)).toEqual([63, 31, 55, 23, 61, 29, 53, 21])
})

it('makes the same noise on every device', () => {
  const [first, second, third] = NOISE_TABLE
  expect([first, second, third].map(value => value?.toFixed(7))).toEqual([
    '0.9437458',
    '0.5005276',
    '0.5617888',
  ])
  expect(NOISE_TABLE[12_889]).toBe(NOISE_TABLE[2_423])
})

it('keeps the cloud near its focus, and clear far from it', () => {
  const settings: CloudSettings = { seed: 2, cell: 3, focus: [0.75, 0.4], spread: 0.3, strength: 1 }
  // In 120 × 40 cells the focus lies at column 90, row 16; an amount of 0 leaves the pointer out.
  const level = levelsOf(120, 40, 19, settings, { x: 0, y: 0, amount: 0 })
  // Adds up a strip 20 columns wide over all rows: from 0 it ends some 70 columns before the
  // focus, from 80 it contains it.
  const sum = (from: number) =>
    Array.from({ length: 20 * 40 }, (_, i) => level(from + (i % 20), Math.floor(i / 20))).reduce(
      (a, b) => a + b,
    )
  expect(sum(0)).toBe(0)
  expect(sum(80)).toBeGreaterThan(100)
})
