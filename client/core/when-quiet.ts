import { whenIdle } from './when-idle'

const LONGEST = 10_000

/** Does what is heavy and can wait once what the page asked for has come: on a slow line it would hold that up. */
export function whenQuiet(work: () => void) {
  const done = () => {
    observer.disconnect()
    clearTimeout(timer)
    clearTimeout(limit)
    whenIdle(work)
  }
  const observer = new PerformanceObserver(arrived => wait(arrived.getEntries().at(-1)?.duration))
  let timer: ReturnType<typeof setTimeout> | undefined
  const limit = setTimeout(done, LONGEST)
  // whoever reads an answer may ask for more: quiet is twice as long as the last one took
  function wait(journey = 0) {
    clearTimeout(timer)
    timer = setTimeout(done, 2 * journey)
  }
  observer.observe({ type: 'resource' })
  wait(performance.getEntriesByType('resource').at(-1)?.duration)
}
