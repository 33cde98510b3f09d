import { FocusScope } from 'radix-ui/internal'
import { type ReactElement, useState } from 'react'
import { focusPage } from './focus-restore'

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
        if (before instanceof HTMLElement && before.isConnected && before !== document.body)
          before.focus({ preventScroll: true })
        else focusPage()
      }}
    >
      {children}
    </FocusScope.Root>
  )
}
