/*
 * Frames a review action's fields with a title and a Cancel button, and moves the focus into the
 * frame when it appears.
 */
import { type ReactNode, useEffect, useRef } from 'react'
import { Button } from '../../../ui/button'
import type { ReviewActionProps } from './use-review-action'

export type ActionProps = ReviewActionProps & { onClose(): void }

interface ActionFormProps {
  title: string
  onClose(): void
  children: ReactNode
}

/** Takes the place of the buttons, and the focus unless one of its fields has it. */
export function ActionForm({ title, onClose, children }: ActionFormProps) {
  const form = useRef<HTMLElement>(null)
  // Fields with autoFocus already have the focus when this effect runs, so it is taken only if it
  // lies outside the section. The section's tabIndex of -1 is what allows it to be focused from
  // code.
  useEffect(() => {
    if (!form.current?.contains(document.activeElement)) form.current?.focus()
  }, [])
  return (
    <section ref={form} tabIndex={-1} data-footer="" aria-label={title} className="grid gap-4 outline-none">
      <header className="flex items-center justify-between gap-4">
        <h3 className="font-semibold text-sm">{title}</h3>
        <Button variant="ghost" size="sm" onClick={onClose}>
          Cancel
        </Button>
      </header>
      {children}
    </section>
  )
}
