import { flushSync } from 'react-dom'
import { prefersReducedMotion } from '../../core/device'

/** Changes what is shown, with a soft passage where the browser can; the new page is read from its top. */
export function runTransition(update: () => void, { top = true } = {}) {
  const step = () => {
    update()
    if (top) scrollTo({ top: 0, left: 0, behavior: 'instant' })
  }
  if (!document.startViewTransition || prefersReducedMotion() || document.hidden) return step()
  const { dataset } = document.documentElement
  const end = () => {
    delete dataset.apRun
  }
  dataset.apRun = ''
  try {
    const { ready, finished } = document.startViewTransition(() => flushSync(step))
    // the next one may come before this one began
    ready.catch(() => {})
    finished.then(end, end)
  } catch {
    end()
    step()
  }
}
