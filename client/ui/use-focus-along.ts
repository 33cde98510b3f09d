import { useEffect, useRef } from 'react'

/** The `ref` of what a step shows: it takes the focus from the second step on, as what had it belonged to the last one. */
export function useFocusAlong<Shown extends HTMLElement>(step: string | number) {
  const shown = useRef<Shown>(null)
  const last = useRef(step)
  useEffect(() => {
    if (last.current !== step) shown.current?.focus({ preventScroll: true })
    last.current = step
  }, [step])
  return shown
}
