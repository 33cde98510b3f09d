import { prefersReducedMotion } from '../../core/device'

/** Calls `frame` on every display refresh while some of the box can be seen; answers how to stop. */
export function whileSeen(box: Element, frame: (seconds: number) => void) {
  let inView = false
  let pending = 0
  let last = 0

  const view = new IntersectionObserver(entries => {
    inView = entries.at(-1)?.isIntersecting ?? false
    run()
  })
  view.observe(box)
  document.addEventListener('visibilitychange', run)

  function run() {
    cancelAnimationFrame(pending)
    last = performance.now()
    if (inView && !document.hidden) pending = requestAnimationFrame(next)
  }

  function next(now: number) {
    frame(Math.max(0, now - last) / 1000)
    last = now
    pending = requestAnimationFrame(next)
  }

  return () => {
    cancelAnimationFrame(pending)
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
