/*
 * Finds the element of a step, scrolls to it and gives back its box with the size of the window.
 * When it isn't there, the button that leads to it is clicked, and later measurements look for it
 * again. Scrolling, resizing and a few timers all lead to the same measurement.
 */
import { useEffect, useState } from 'react'
import { prefersReducedMotion } from '../../core/device'
import type { TourStep } from '../tours'
import { findTourAnchor, isShownOnScreen, type Rectangle } from './tour-anchors'

interface Seen {
  /**
   * Left out when the step points at nothing or its element can't be seen now.
   */
  anchor?: Rectangle
  width: number
  height: number
}

const viewOf = () => ({ width: innerWidth, height: innerHeight })

/** Brings what a step points at into view, and follows it while the page moves. */
export function useAnchor(step: TourStep | undefined, root?: ParentNode) {
  const [seen, setSeen] = useState<Seen>(viewOf)

  useEffect(() => {
    if (!step) return
    const still = prefersReducedMotion()
    const bringUp = () => {
      const found = findTourAnchor(step, root)
      found?.scrollIntoView({
        block: found.getBoundingClientRect().height > innerHeight * 0.55 ? 'start' : 'center',
        inline: 'nearest',
        behavior: still ? 'instant' : 'smooth',
      })
      return found
    }
    let element = bringUp()
    // Clicked once for each run of the effect; the measurements only search, so they can't toggle
    // a section shut again.
    const opener = !element && findTourAnchor({ at: step.behind }, root)
    if (opener instanceof HTMLElement) opener.click()
    let frame = 0
    // Cancelling the frame that waits turns a burst of scroll events into one measurement per
    // frame.
    const measure = () => {
      cancelAnimationFrame(frame)
      frame = requestAnimationFrame(() => {
        element ??= bringUp()
        const box = isShownOnScreen(element) ? element?.getBoundingClientRect() : undefined
        const anchor = box && { left: box.left, top: box.top, width: box.width, height: box.height }
        setSeen({ anchor, ...viewOf() })
      })
    }
    measure()
    // what another section shows may still have to load
    const timers = [still ? 0 : 420, 900, 2_000].map(wait => setTimeout(measure, wait))
    addEventListener('resize', measure)
    document.addEventListener('scroll', measure, { capture: true, passive: true })
    return () => {
      cancelAnimationFrame(frame)
      for (const timer of timers) clearTimeout(timer)
      removeEventListener('resize', measure)
      document.removeEventListener('scroll', measure, { capture: true })
    }
  }, [step, root])

  return seen
}
