/** Does what can wait once the page has nothing more urgent to do; Safari can't tell, so there it's a moment later. */
export function whenIdle(work: () => void, { within = 4_000, pause = 200 } = {}) {
  if (typeof requestIdleCallback === 'function') requestIdleCallback(work, { timeout: within })
  else setTimeout(work, pause)
}
