import { useEffect, useState } from 'react'
import { useApp } from '../core/app-context'
import { focusHeading } from './jump-to'
import { findTourAnchor } from './tour/tour-anchors'
import { useKeptState } from './use-kept-state'

/** What stands above it may still be coming. */
const SETTLES = 2_500
const LEAVES = ['touchstart', 'wheel', 'keydown', 'pointerdown'] as const

/**
 * Brings somebody to the part of a page that they were led to, once it's there, unless they look elsewhere first. Back finds
 * the page as it was left; the same link leads there again.
 */
export function useArrivalAt(at: string | undefined) {
  const { route } = useApp()
  const [wasLed, setWasLed] = useKeptState('arrival', false)
  const [cameBack] = useState(() => wasLed && route)
  useEffect(() => {
    if (!at || route === cameBack) return
    let timer: ReturnType<typeof setTimeout> | undefined
    const growing = new MutationObserver(arrive)
    growing.observe(document.body, { childList: true, subtree: true })
    for (const event of LEAVES) addEventListener(event, lookElsewhere, { passive: true })
    arrive()
    return stop

    function arrive() {
      const part = findTourAnchor({ at })
      if (!part) return
      if (!timer) {
        timer = setTimeout(stop, SETTLES)
        setWasLed(true)
        focusHeading(part)
      }
      part.scrollIntoView()
    }

    function lookElsewhere() {
      setWasLed(true)
      stop()
    }

    function stop() {
      growing.disconnect()
      clearTimeout(timer)
      for (const event of LEAVES) removeEventListener(event, lookElsewhere)
    }
  }, [at, route, cameBack, setWasLed])
}
