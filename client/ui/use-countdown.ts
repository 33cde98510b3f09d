import { useEffect, useState } from 'react'

/** Seconds that are left before something can be done again. */
export function useCountdown(from = 0) {
  const [left, start] = useState(from)
  useEffect(() => {
    if (!left) return
    const timer = setTimeout(() => start(left - 1), 1000)
    return () => clearTimeout(timer)
  }, [left])
  return { left, start }
}
