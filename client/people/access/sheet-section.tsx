/*
 * Draws a titled block with its content above the help text, and links the section to its heading
 * through a generated id, so that several can share a page.
 */
import { type ReactNode, useId } from 'react'

interface SheetSectionProps {
  title: string
  /** stands under what it explains */
  help?: ReactNode
  children?: ReactNode
}

export function SheetSection({ title, help, children }: SheetSectionProps) {
  const id = useId()
  return (
    <section aria-labelledby={id} className="grid gap-2">
      <h3 id={id} className="font-semibold text-sm">
        {title}
      </h3>
      {children}
      {help && <p className="text-compact text-muted">{help}</p>}
    </section>
  )
}
