import { useLayoutEffect, useRef } from 'react'

let latest: Element | null = null

/** Where the focus comes back to once what saves now is done; a panel that opens with its end gives it back there. */
export const heldFocus = () => (latest?.isConnected ? latest : null)

/** Controls that are disabled while something saves lose the focus; afterwards it comes back to where it was. */
export function useHeldFocus(busy: boolean) {
  const held = useRef<Element>(null)
  useLayoutEffect(() => {
    if (busy) {
      held.current = document.activeElement
      latest = held.current
      return
    }
    if (document.activeElement === document.body && held.current instanceof HTMLElement) held.current.focus()
    if (latest === held.current) latest = null
  }, [busy])
}
