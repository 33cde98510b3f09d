import { useEffect } from 'react'
import { focusHeading } from './jump-to'
import { findTourAnchor } from './tour/tour-anchors'

/** What stands above it may still be coming. */
const SETTLES = 2_500
const LEAVES = ['touchstart', 'wheel', 'keydown', 'pointerdown'] as const

/** Brings somebody to the part of a page that they were led to, once it's there, unless they look elsewhere first. */
export function useArrivalAt(at: string | undefined) {
  useEffect(() => {
    if (!at) return
    let timer: ReturnType<typeof setTimeout> | undefined
    const growing = new MutationObserver(arrive)
    growing.observe(document.body, { childList: true, subtree: true })
    for (const event of LEAVES) addEventListener(event, stop, { passive: true })
    arrive()
    return stop

    function arrive() {
      const part = findTourAnchor({ at })
      if (!part) return
      if (!timer) {
        timer = setTimeout(stop, SETTLES)
        focusHeading(part)
      }
      part.scrollIntoView()
    }

    function stop() {
      growing.disconnect()
      clearTimeout(timer)
      for (const event of LEAVES) removeEventListener(event, stop)
    }
  }, [at])
}
