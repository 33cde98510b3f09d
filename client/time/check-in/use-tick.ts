import { useEffect, useReducer } from 'react'

/** Draws anew every so many milliseconds, for what shows the time. */
export function useTick(ms: number) {
  const [, tick] = useReducer((count: number) => count + 1, 0)
  useEffect(() => {
    const timer = setInterval(tick, ms)
    return () => clearInterval(timer)
  }, [ms])
}
