import { useLayoutEffect, useRef, useState } from 'react'

/** The width in px of the box that gets the reference, now and as it changes. */
export function useWidth(fallback = 600) {
  const ref = useRef<HTMLDivElement>(null)
  const [width, setWidth] = useState(fallback)
  useLayoutEffect(() => {
    const box = ref.current
    if (!box) return
    const measure = () => setWidth(box.clientWidth || fallback)
    measure()
    const observer = new ResizeObserver(measure)
    observer.observe(box)
    return () => observer.disconnect()
  }, [fallback])
  return [ref, width] as const
}
