/*
 * Hands out one set of handlers for the button and one for the panel, tied together by two refs.
 * Arrow keys on the button open the panel and enter it, and focus that leaves both closes it.
 */
import { type FocusEvent, type KeyboardEvent, useRef } from 'react'
import { flushSync } from 'react-dom'

/** Leads the keyboard into a panel that opens beside a button, and back: a hover card alone keeps it out. */
export function useFlyoutKeys(setOpen: (open: boolean) => void) {
  const button = useRef<HTMLButtonElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const holds = (target: EventTarget | null) => target instanceof Node && panel.current?.contains(target)

  const focusRow = (step: number) => {
    const rows = [...(panel.current?.querySelectorAll('button') ?? [])]
    const at = rows.indexOf(document.activeElement as HTMLButtonElement)
    // Wraps at both ends: of four rows, up from the first gives (0 - 1 + 4) % 4 = 3. With no row
    // focused the index is -1, so a step down lands on row 0.
    rows[(at + step + rows.length) % rows.length]?.focus()
  }
  return {
    button: {
      ref: button,
      onKeyDown(event: KeyboardEvent) {
        if (event.key !== 'ArrowRight' && event.key !== 'ArrowDown') return
        event.preventDefault()
        // The panel must be rendered before its rows can be found, so the state change can't wait
        // for the next render.
        flushSync(() => setOpen(true))
        focusRow(1)
      },
      // else the card closes behind whoever goes into it
      onBlur: (event: FocusEvent) => holds(event.relatedTarget) && event.preventDefault(),
    },
    panel: {
      ref: panel,
      onKeyDown({ key }: KeyboardEvent) {
        if (key === 'ArrowDown') focusRow(1)
        if (key === 'ArrowUp') focusRow(-1)
        if (key === 'ArrowLeft') button.current?.focus()
      },
      onEscapeKeyDown(event: Event) {
        // Escape inside the panel only returns to the button.
        if (!holds(document.activeElement)) return
        event.preventDefault()
        button.current?.focus()
      },
      onBlur: ({ relatedTarget }: FocusEvent) =>
        !holds(relatedTarget) && relatedTarget !== button.current && setOpen(false),
    },
  }
}
