/*
 * Paints a small picture with one pixel for each cell, which the canvas's layout size then
 * enlarges. A draw fits the pixel buffer to the box, works out a level for each cell from noise,
 * the distance to the focus and the glow at the pointer, and looks up the ink of that level.
 * Unless calm is wanted, a loop moves the time and the glow on and draws again; the pointer's
 * handler only sets where the glow should go.
 */
import type { Theme } from '../shown-theme'
import { bayer } from './bayer'
import { BACKDROP_COLORS, type FieldColors, pixel } from './colors'
import { fractal } from './noise-table'
import { wantsCalm, whenResized, whileSeen } from './seen'

export interface CloudSettings {
  seed: number
  /** layout pixels */
  cell: number
  /** the glow's centre, in shares of the box */
  focus: readonly [x: number, y: number]
  /** the glow's radius in box heights */
  spread: number
  strength: number
  colors?: FieldColors
}

/** of the levels that can be seen */
const OPACITY: Record<Theme, readonly number[]> = { dark: [175, 235, 255], light: [255, 225, 245] }
const REDRAW_PAUSE = 70
/** A letter comes before the glow. */
const REST_AFTER_TYPING = 1_000

/** Lets a coarse cloud drift over the canvas; answers how to end it. */
export function startCloud(canvas: HTMLCanvasElement, theme: Theme, settings: CloudSettings) {
  const context = canvas.getContext('2d')
  if (!context) return () => undefined

  const inks = inksOf(theme, settings.colors)
  // Place in cells. `target` is 0 or 1 and `amount` nears it step by step, so that the glow fades
  // instead of jumping.
  const glow = { x: 0, y: 0, amount: 0, target: 0 }
  let time = 5 + 7 * settings.seed
  let picture: ImageData | undefined

  const draw = () => {
    // A box without a size still gets one cell, because `createImageData` throws for 0.
    const columns = Math.max(1, Math.ceil(canvas.clientWidth / settings.cell))
    const rows = Math.max(1, Math.ceil(canvas.clientHeight / settings.cell))
    if (picture?.width !== columns || picture.height !== rows) {
      canvas.width = columns
      canvas.height = rows
      picture = context.createImageData(columns, rows)
    }
    paint(picture, inks, levelsOf(columns, rows, time, settings, glow))
    context.putImageData(picture, 0, 0)
  }
  draw()
  const appearing = requestAnimationFrame(() => {
    canvas.style.opacity = '1'
  })
  const unsize = whenResized(canvas, draw)
  const stop = wantsCalm() ? undefined : drift()

  return () => {
    cancelAnimationFrame(appearing)
    unsize()
    stop?.()
  }

  function drift() {
    let typedAt = Number.NEGATIVE_INFINITY
    const noteTyping = () => {
      typedAt = performance.now()
    }
    const move = (seconds: number) => {
      // Time stands still as well, so the cloud later goes on from where it stopped.
      if (performance.now() - typedAt < REST_AFTER_TYPING) return
      const step = Math.min(0.1, seconds)
      time += step
      glow.amount += (glow.target - glow.amount) * Math.min(1, 5 * step)
      if (!document.querySelector('[aria-modal="true"]')) draw()
    }
    const unwatch = whileSeen(canvas, move, REDRAW_PAUSE)
    const follow = ({ clientX, clientY }: PointerEvent) => {
      const { left, right, top, bottom } = canvas.getBoundingClientRect()
      const inside = clientX >= left && clientX <= right && clientY >= top && clientY <= bottom
      glow.target = inside ? 1 : 0
      // Outside, the last place is kept, and the glow fades out where the pointer left.
      if (inside)
        Object.assign(glow, { x: (clientX - left) / settings.cell, y: (clientY - top) / settings.cell })
    }
    addEventListener('pointermove', follow, { passive: true })
    addEventListener('input', noteTyping, { capture: true })
    return () => {
      unwatch()
      removeEventListener('input', noteTyping, { capture: true })
      removeEventListener('pointermove', follow)
    }
  }
}

type Glow = { x: number; y: number; amount: number }

/** How dense the cloud is in a cell, 0 (clear) to 3; rows count from the top. */
export function levelsOf(columns: number, rows: number, time: number, settings: CloudSettings, glow: Glow) {
  const { seed, focus, strength } = settings
  const spread = Math.max(0.05, settings.spread)
  // Both axes are measured in box heights, which keeps the glow round: in 120 × 40 cells, a focus
  // at 0.75 of the width has an x of 2.25.
  const [focusX, focusY] = [(focus[0] * columns) / rows, focus[1]]

  return (column: number, row: number) => {
    const [x, y] = [column / rows, row / rows]
    const away = ((x - focusX) ** 2 + (y - focusY) ** 2) / spread ** 2
    // These two noises shift the place where the third is read, and time moves each along another
    // axis: the cloud changes its shape instead of just sliding.
    const across = fractal(1.6 * x + 0.05 * time + seed, 1.6 * y, 2)
    const down = fractal(1.6 * x + 5.2, 1.6 * y - 0.04 * time, 2)
    const density = 2.7 * (fractal(1.4 * x + 1.9 * across, 1.4 * y + 1.9 * down, 3) - 0.26)
    let value = Math.max(0, density) * Math.exp(-0.85 * away) * strength
    if (glow.amount > 0.01) {
      const near = (x - glow.x / rows) ** 2 + (y - glow.y / rows) ** 2
      value += 0.35 * glow.amount * Math.exp(-30 * near)
    }
    // The dither adds a share between 0 and 1 before rounding down, so values between two levels
    // become a mix: 0.5 gives 1.5, which turns into 2 in half of the cells and 1 in the others.
    return Math.min(3, Math.floor(3 * value + (bayer(column & 7, row & 7) + 0.5) / 64))
  }
}

function paint(
  { width, height, data }: ImageData,
  inks: number[],
  levelAt: (column: number, row: number) => number,
) {
  const pixels = new Uint32Array(data.buffer)
  for (let row = 0, at = 0; row < height; row++) {
    for (let column = 0; column < width; column++) pixels[at++] = inks[levelAt(column, row)] as number
  }
}

/**
 * Level 0 is a transparent pixel that lets the page show through, which is why the ground colour
 * is left out.
 */
function inksOf(theme: Theme, colors?: FieldColors) {
  const levels = colors?.[theme] ?? BACKDROP_COLORS[theme].slice(1)
  return [0, ...levels.map((color, i) => pixel(color, OPACITY[theme][i]))]
}
