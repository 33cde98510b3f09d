/*
 * Tracks whether the grid can still scroll to the right, measuring again on each scroll and
 * resize.
 */
import { type RefObject, useEffect, useState } from 'react'

/** Whether days wait beyond the right edge. */
export function useMoreDays(grid: RefObject<HTMLElement | null>) {
  const [hasMore, setHasMore] = useState(false)
  useEffect(() => {
    const scroller = grid.current
    if (!scroller) return
    // Two pixels of slack absorb fractional widths at the far end.
    const measure = () => setHasMore(scroller.scrollLeft + scroller.clientWidth < scroller.scrollWidth - 2)
    const sizes = new ResizeObserver(measure)
    // Content can widen without the scroller changing size.
    for (const box of [scroller, ...scroller.children]) sizes.observe(box)
    scroller.addEventListener('scroll', measure, { passive: true })
    return () => {
      sizes.disconnect()
      scroller.removeEventListener('scroll', measure)
    }
  }, [grid])
  return hasMore
}
