/*
 * Ties a checkbox to its text by a generated id, so that a click on the text ticks it too, and
 * reports plain true or false: an indeterminate state counts as not ticked.
 */
import { type ReactNode, useId } from 'react'
import { Checkbox } from '../../../ui/checkbox'

interface TickBoxProps {
  on: boolean
  onChange(on: boolean): void
  children: ReactNode
}

export function TickBox({ on, onChange, children }: TickBoxProps) {
  const id = useId()
  return (
    <div className="flex items-start gap-3 text-sm">
      <Checkbox id={id} checked={on} onCheckedChange={on => onChange(on === true)} className="mt-0.5" />
      <label htmlFor={id}>{children}</label>
    </div>
  )
}
