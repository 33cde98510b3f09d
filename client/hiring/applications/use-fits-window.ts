import { useCallback, useState } from 'react'

/** px that the window keeps for what stands around a column */
const AROUND = 96

/** Whether a column is no higher than the window, so that it can stay in view. */
export function useFitsWindow() {
  const [fits, setFits] = useState(false)
  const ref = useCallback((column: HTMLElement | null) => {
    if (!column) return
    const measure = () => setFits(column.offsetHeight <= innerHeight - AROUND)
    const sizes = new ResizeObserver(measure)
    sizes.observe(column)
    addEventListener('resize', measure)
    return () => {
      sizes.disconnect()
      removeEventListener('resize', measure)
    }
  }, [])
  return { ref, fits }
}
