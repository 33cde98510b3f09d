import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import { prefersReducedMotion } from '../../core/device'

/** px that don't count as more to see */
const REST = 4

/** Moves the board sideways: to a phase, at first to the one that was asked for, or on by most of what is in view. */
export function useBoardScroll(asked: string | undefined) {
  const box = useRef<HTMLDivElement>(null)
  const [hasMore, setHasMore] = useState(false)
  const behavior = prefersReducedMotion() ? 'instant' : 'smooth'

  const goTo = (phase: string, how: ScrollBehavior) => {
    const section = box.current?.querySelector<HTMLElement>(`[data-phase="${CSS.escape(phase)}"]`)
    if (!box.current || !section) return
    const edge = Number.parseFloat(getComputedStyle(box.current).scrollPaddingLeft) || 0
    box.current.scrollTo({ left: section.offsetLeft - edge, behavior: how })
  }
  const ref = useCallback((scroller: HTMLDivElement | null) => {
    box.current = scroller
    if (!scroller) return
    const measure = () => setHasMore(scroller.scrollLeft + scroller.clientWidth < scroller.scrollWidth - REST)
    const sizes = new ResizeObserver(measure)
    for (const part of [scroller, ...scroller.children]) sizes.observe(part)
    scroller.addEventListener('scroll', measure, { passive: true })
    return () => {
      sizes.disconnect()
      scroller.removeEventListener('scroll', measure)
    }
  }, [])

  const begin = useEffectEvent(() => asked && goTo(asked, 'instant'))
  useEffect(() => {
    begin()
  }, [])

  return {
    ref,
    hasMore,
    // a filter that is taken off brings the phase back first
    show: (phase: string) => requestAnimationFrame(() => goTo(phase, behavior)),
    on: () => box.current?.scrollBy({ left: 0.8 * box.current.clientWidth, behavior }),
  }
}

export type BoardScroll = ReturnType<typeof useBoardScroll>
