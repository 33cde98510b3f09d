// The backdrop's picture on the processor, for browsers without WebGL. It follows the shader line by line; only the
// hash falls out differently, as graphics cards count in single precision.
import { bayer } from './bayer'
import { type Ground, pixel } from './colors'

export const CELL = 4

/**
 * At least one cell each way, even for an empty box, so a canvas never gets size 0. A width of
 * 1023 px gives 256 columns.
 */
export function gridOf(width: number, height: number) {
  return { columns: Math.max(1, Math.round(width / CELL)), rows: Math.max(1, Math.round(height / CELL)) }
}

export function startTime(seed: number) {
  return 7 + 3 * seed
}

/** Draws the picture for a box of this layout size; false when the canvas can't be drawn on. */
export function drawStillDither(
  canvas: HTMLCanvasElement,
  width: number,
  height: number,
  colors: Ground,
  seed: number,
) {
  const { columns, rows } = gridOf(width, height)
  canvas.width = columns
  canvas.height = rows
  const context = canvas.getContext('2d')
  if (!context) return false

  const picture = context.createImageData(columns, rows)
  // A view on the same bytes, so one write sets all four channels of a pixel.
  const pixels = new Uint32Array(picture.data.buffer)
  const inks = colors.map(color => pixel(color))
  // Image data begins with the top row while `row` counts from the bottom, so it runs down as `at`
  // runs up.
  for (let row = rows - 1, at = 0; row >= 0; row--) {
    for (let column = 0; column < columns; column++)
      pixels[at++] = inks[levelAt(column, row, rows, seed)] as number
  }
  context.putImageData(picture, 0, 0)
  return true
}

/** Rows count from the bottom. */
function levelAt(column: number, row: number, rows: number, seed: number) {
  // Both are divided by `rows`, so shapes keep their proportions: a grid of 200 by 100 spans 2 by
  // 1.
  const field = flow(column / rows, row / rows, startTime(seed), seed)
  // Darkens the foot of the picture to 82%; from 60% of the height up it has its full value.
  const rise = smooth(Math.min(1, (row + 0.5) / (0.6 * rows)))
  const value = (1.15 * field - 0.12) * (0.82 + 0.18 * rise)
  // The matrix shifts the rounding from cell to cell: a value of 0.455 gives 1.82, which becomes
  // level 1 where `bayer` is 0 and level 2 where it's 44.
  const level = Math.floor(4 * Math.min(0.999, Math.max(0, value)) + bayer(column, row) / 64 - 0.5)
  // The shift can lead to -1 or 4, and there are only inks 0 to 3.
  return Math.min(3, Math.max(0, level))
}

/**
 * Noise bends the place where the next noise is read, twice over, which makes the streaks; `t`
 * moves the layers in different directions.
 */
function flow(x: number, y: number, t: number, s: number) {
  const qx = fractal(1.7 * x + s, 1.7 * y + s + 0.06 * t)
  const qy = fractal(1.7 * x + 5.2 - 0.05 * t, 1.7 * y + 1.3 - 0.05 * t)
  const rx = fractal(1.3 * x + 2.2 * qx + 1.7 + 0.04 * t, 1.3 * y + 2.2 * qy + 9.2 + 0.04 * t)
  const ry = fractal(1.3 * x + 2.2 * qx + 8.3 - 0.035 * t, 1.3 * y + 2.2 * qy + 2.8 - 0.035 * t)
  return fractal(1.1 * x + 2.6 * rx, 1.1 * y + 2.6 * ry)
}

function fractal(x: number, y: number) {
  let [a, b, sum] = [x, y, 0]
  // Five rounds, from 0.5 down to 0.03125, so the sum stays below 1. Each doubles the scale and
  // turns the grid by about 37°, which hides its lines.
  for (let amplitude = 0.5; amplitude > 0.03; amplitude /= 2) {
    sum += amplitude * noise(a, b)
    ;[a, b] = [1.6 * a - 1.2 * b, 1.2 * a + 1.6 * b]
  }
  return sum
}

function noise(x: number, y: number) {
  const [column, row] = [Math.floor(x), Math.floor(y)]
  const [across, up] = [smooth(x - column), smooth(y - row)]
  return mix(
    mix(hash(column, row), hash(column + 1, row), across),
    mix(hash(column, row + 1), hash(column + 1, row + 1), across),
    up,
  )
}

/**
 * The same corner gives the same value each time, so neighbouring squares meet without a seam.
 */
function hash(a: number, b: number) {
  const [x, y] = [fraction(a * 123.34), fraction(b * 456.21)]
  const shift = x * (x + 45.32) + y * (y + 45.32)
  return fraction((x + shift) * (y + shift))
}

/**
 * Stays from 0 up to 1 for negative values too: -0.25 gives 0.75, where `%` would keep the sign.
 */
const fraction = (value: number) => value - Math.floor(value)
const mix = (from: number, to: number, share: number) => from + (to - from) * share
const smooth = (share: number) => share * share * (3 - 2 * share)
