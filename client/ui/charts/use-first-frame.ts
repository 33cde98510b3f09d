import { useEffect, useState } from 'react'

/** False for the very first frame, from which a chart grows to its shape. */
export function useFirstFrame() {
  const [passed, setPassed] = useState(false)
  useEffect(() => {
    const frame = requestAnimationFrame(() => setPassed(true))
    return () => cancelAnimationFrame(frame)
  }, [])
  return passed
}
