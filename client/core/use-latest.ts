import { useCallback, useEffect, useRef } from 'react'

/** The same function at every draw, so that rows don't redraw for it. */
export function useLatest<Args extends unknown[]>(run: (...args: Args) => void) {
  const latest = useRef(run)
  useEffect(() => {
    latest.current = run
  })
  return useCallback((...args: Args) => latest.current(...args), [])
}
