/** Does what can wait once the page has nothing more urgent to do; Safari can't tell, so there it's a moment later. */
export function whenIdle(work: () => void) {
  if (typeof requestIdleCallback === 'function') requestIdleCallback(work, { timeout: 4_000 })
  else setTimeout(work, 200)
}
