import { useEffect, useState } from 'react'

/** What a keyboard takes of the page at least; browser bars take less. */
const LEAST = 120

/** The part of the page that an on-screen keyboard leaves visible, while it lies over the rest. */
export function useKeyboardViewport(active: boolean) {
  const [visible, setVisible] = useState<{ top: number; height: number }>()
  useEffect(() => {
    const viewport = window.visualViewport
    if (!active || !viewport) return
    let frame = 0
    const measure = () => {
      const top = Math.round(viewport.offsetTop)
      const height = Math.round(viewport.height)
      // somebody who zoomed in sees less too, but nothing covers the page
      const isCovered = viewport.scale < 1.01 && innerHeight - viewport.height > LEAST
      setVisible(before => {
        if (!isCovered) return undefined
        return before?.top === top && before.height === height ? before : { top, height }
      })
    }
    const measureSoon = () => {
      cancelAnimationFrame(frame)
      frame = requestAnimationFrame(measure)
    }
    measure()
    viewport.addEventListener('resize', measureSoon)
    viewport.addEventListener('scroll', measureSoon)
    return () => {
      cancelAnimationFrame(frame)
      viewport.removeEventListener('resize', measureSoon)
      viewport.removeEventListener('scroll', measureSoon)
      setVisible(undefined)
    }
  }, [active])
  return visible
}
