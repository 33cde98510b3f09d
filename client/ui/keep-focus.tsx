import { FocusScope } from 'radix-ui/internal'
import { type ReactElement, useState } from 'react'

/** Keeps the focus in what covers the whole page, and gives it back when that goes. */
export function KeepFocus({ children }: { children: ReactElement }) {
  const [before] = useState(() => document.activeElement)
  return (
    <FocusScope.Root
      asChild
      loop
      trapped
      onUnmountAutoFocus={event => {
        event.preventDefault()
        // a menu that opened this is gone by now
        const home = before?.isConnected && before !== document.body ? before : document.querySelector('main')
        if (home instanceof HTMLElement) home.focus({ preventScroll: true })
      }}
    >
      {children}
    </FocusScope.Root>
  )
}
