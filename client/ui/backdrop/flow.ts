/*
 * Draws an animated or still backdrop into a box. `startFlow` tries WebGL first: with a program,
 * `flow` keeps time, pointer and pulse in closures and passes them to each draw; without one,
 * `showStill` paints the picture on the processor. Both paths use the same cell size, and both
 * answer a function that ends them. Pointer events only change the goal values, and the frame loop
 * moves the drawn ones towards them.
 */
import type { Theme } from '../shown-theme'
import { BACKDROP_COLORS, channels } from './colors'
import { flowProgram } from './flow-program'
import { isWeakTouchDevice, wantsCalm, whenResized, whileSeen } from './seen'
import { CELL, drawStillDither, gridOf, startTime } from './still-dither'

const UNDER_STILL: Record<Theme, string> = {
  dark: 'radial-gradient(120% 90% at 70% 30%, #3B1E80, #120A24 55%, #0B0815)',
  light: 'radial-gradient(120% 90% at 70% 30%, #E2D7FA, #F3EEFD 55%, #F7F5FC)',
}

/** Fills the box with the flowing picture, or with a still one where there is no WebGL; answers how to end it. */
export function startFlow(box: HTMLElement, theme: Theme, seed: number) {
  const canvas = canvasOfCells()
  box.append(canvas)
  const program = flowProgram(canvas, BACKDROP_COLORS[theme].map(channels), seed)
  const stop = program ? flow(box, canvas, program, seed) : showStill(box, theme, seed)
  return () => {
    // The loop and its listeners end first, so that nothing draws with a program already released.
    stop()
    program?.release()
    box.replaceChildren()
  }
}

function flow(
  box: HTMLElement,
  canvas: HTMLCanvasElement,
  program: NonNullable<ReturnType<typeof flowProgram>>,
  seed: number,
) {
  // The still picture starts from the same moment: seed 0 gives 7.
  let time = startTime(seed)
  const grid = () => gridOf(box.clientWidth, box.clientHeight)
  const { columns, rows } = grid()
  // In cells from the lower left corner; `strength` and `progress` go from 0 to 1.
  const target = { x: 0.62 * columns, y: 0.42 * rows, strength: 0 }
  // A copy that trails `target`; drawing from `target` itself would make the light jump with the
  // pointer.
  const pointer = { ...target }
  // Progress 1 means the pulse is over, so nothing spreads until the first press.
  const pulse = { x: 0, y: 0, progress: 1 }

  const draw = () => {
    const size = grid()
    // Setting a canvas size clears it even when the value is the same, so it's set only on a
    // change, and the draw below fills it again.
    if (canvas.width !== size.columns) canvas.width = size.columns
    if (canvas.height !== size.rows) canvas.height = size.rows
    program.draw({ ...size, time, pointer, pulse })
  }
  draw()
  const unsize = whenResized(box, draw)

  // No loop and no pointer here: one picture, drawn again only after a resize or a transition.
  if (wantsCalm() || isWeakTouchDevice()) {
    // A browser may drop what was drawn while the box was fading.
    box.addEventListener('transitionend', draw)
    return () => {
      unsize()
      box.removeEventListener('transitionend', draw)
    }
  }

  const unwatch = whileSeen(box, seconds => {
    // A late frame counts as 0.05 s at most, so the picture doesn't leap after a stall.
    const step = Math.min(0.05, seconds)
    // The part of the way left shrinks to 0.25% in a second at any frame rate down to 20 a second:
    // a step of 1/60 s covers about 9.5% of it.
    const share = 1 - 0.0025 ** step
    time += step
    pointer.x += (target.x - pointer.x) * share
    pointer.y += (target.y - pointer.y) * share
    pointer.strength += (target.strength - pointer.strength) * share * 0.8
    // Runs from 0 to 1 in about 1.1 seconds.
    pulse.progress = Math.min(1, pulse.progress + 0.9 * step)
    draw()
  })

  const listening = new AbortController()
  const { signal } = listening
  const follow = (event: PointerEvent) => {
    const place = placeIn(box, event)
    Object.assign(target, { x: place.x, y: place.y, strength: place.inside ? 1 : 0.35 })
  }
  const press = (event: PointerEvent) => {
    const place = placeIn(box, event)
    if (place.inside) Object.assign(pulse, { x: place.x, y: place.y, progress: 0 })
  }
  const leave = () => {
    target.strength = 0
  }
  addEventListener('pointermove', follow, { passive: true, signal })
  addEventListener('pointerdown', press, { passive: true, signal })
  // `pointerleave` doesn't bubble, so it's heard on the root element itself. The place stays and
  // only the strength fades.
  document.documentElement.addEventListener('pointerleave', leave, { passive: true, signal })

  return () => {
    unsize()
    unwatch()
    listening.abort()
  }
}

function placeIn(box: HTMLElement, { clientX, clientY }: PointerEvent) {
  // Screen y grows downwards, cells count upwards: with the bottom edge at 400 px, a pointer at
  // 300 is at 25 cells.
  const { left, right, top, bottom } = box.getBoundingClientRect()
  return {
    x: (clientX - left) / CELL,
    y: (bottom - clientY) / CELL,
    inside: clientX >= left && clientX <= right && clientY >= top && clientY <= bottom,
  }
}

function showStill(box: HTMLElement, theme: Theme, seed: number) {
  // A canvas asked for WebGL can't be drawn on otherwise, so the still picture gets its own.
  const canvas = canvasOfCells()
  const under = document.createElement('div')
  under.style.cssText = `width: 100%; height: 100%; background: ${UNDER_STILL[theme]}`
  under.append(canvas)
  // Also drops the canvas that got no WebGL. The gradient shows as long as the new one has nothing
  // on it.
  box.replaceChildren(under)

  const draw = () => {
    const { clientWidth, clientHeight } = box
    if (clientWidth && clientHeight)
      drawStillDither(canvas, clientWidth, clientHeight, BACKDROP_COLORS[theme], seed)
  }
  draw()
  let settled: ReturnType<typeof setTimeout>
  const unsize = whenResized(box, () => {
    clearTimeout(settled)
    // Waits until the size has been still for 120 ms, as each cell is computed on the processor.
    settled = setTimeout(draw, 120)
  })
  return () => {
    clearTimeout(settled)
    unsize()
  }
}

function canvasOfCells() {
  const canvas = document.createElement('canvas')
  // One canvas pixel is one cell; the browser stretches it with hard edges.
  canvas.style.cssText = 'display: block; width: 100%; height: 100%; image-rendering: pixelated'
  return canvas
}
