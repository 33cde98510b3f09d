import { flushSync } from 'react-dom'
import { prefersReducedMotion } from '../core/device'

/** Changes to another step of a full-screen form; what both have (title, field, main button) glides along. */
export function withStepTransition(change: () => void) {
  if (!document.startViewTransition || prefersReducedMotion() || document.hidden) return change()
  const { dataset } = document.documentElement
  dataset.paVt = ''
  dataset.paRun = ''
  const end = () => {
    delete dataset.paRun
  }
  const { ready, finished } = document.startViewTransition(() => flushSync(change))
  // the next step may come before the movement to this one began
  ready.catch(() => {})
  finished.then(end, end)
}
