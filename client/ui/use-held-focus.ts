import { useLayoutEffect, useRef } from 'react'

/** Controls that are disabled while something saves lose the focus; afterwards it comes back to where it was. */
export function useHeldFocus(busy: boolean) {
  const held = useRef<Element>(null)
  useLayoutEffect(() => {
    if (busy) held.current = document.activeElement
    else if (document.activeElement === document.body && held.current instanceof HTMLElement)
      held.current.focus()
  }, [busy])
}
