import { prefersReducedMotion } from '../../core/device'

/**
 * Calls `frame` while some of the box can be seen, on every display refresh or with a `pause` of milliseconds between;
 * answers how to stop.
 */
export function whileSeen(box: Element, frame: (seconds: number) => void, pause = 0) {
  let inView = false
  let pending = 0
  let waiting: ReturnType<typeof setTimeout> | undefined
  let last = 0

  const view = new IntersectionObserver(entries => {
    inView = entries.at(-1)?.isIntersecting ?? false
    run()
  })
  view.observe(box)
  document.addEventListener('visibilitychange', run)

  function run() {
    rest()
    last = performance.now()
    if (inView && !document.hidden) plan()
  }

  // even an empty frame makes the browser go through the whole page
  function plan() {
    if (pause) waiting = setTimeout(request, pause)
    else request()
  }

  function request() {
    pending = requestAnimationFrame(next)
  }

  function rest() {
    clearTimeout(waiting)
    cancelAnimationFrame(pending)
  }

  function next(now: number) {
    frame(Math.max(0, now - last) / 1000)
    last = now
    plan()
  }

  return () => {
    rest()
    view.disconnect()
    document.removeEventListener('visibilitychange', run)
  }
}

export function wantsCalm() {
  const { connection } = navigator as { connection?: { saveData?: boolean } }
  return prefersReducedMotion() || connection?.saveData === true
}

export function isWeakTouchDevice() {
  const { deviceMemory = 8 } = navigator as { deviceMemory?: number }
  return (
    matchMedia('(pointer: coarse)').matches && !matchMedia('(any-pointer: fine)').matches && deviceMemory <= 4
  )
}

export function whenResized(box: Element, resized: () => void) {
  const sizes = new ResizeObserver(resized)
  sizes.observe(box)
  return () => sizes.disconnect()
}
