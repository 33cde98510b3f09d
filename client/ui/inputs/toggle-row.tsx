/*
 * A labelled switch in a bordered row, with room below for settings that depend on it; the parent
 * holds whether it is on.
 */
import { type ReactNode, useId } from 'react'
import { Switch } from '../switch'

/** A switch that shows what belongs to it only while it is on. */
export function ToggleRow({
  label,
  hint,
  on,
  disabled = false,
  onChange,
  children,
}: {
  label: string
  hint?: string
  on: boolean
  disabled?: boolean
  onChange(on: boolean): void
  /**
   * Taken out of the page while the switch is off, so state held inside them is lost then.
   */
  children?: ReactNode
}) {
  const id = useId()
  return (
    <div className="rounded-md border border-line px-4 py-3">
      <div className="flex items-center gap-4">
        <label htmlFor={id} className="min-w-0 grow text-sm">
          {label}
          {hint && <span className="block text-compact text-muted">{hint}</span>}
        </label>
        <Switch id={id} checked={on} disabled={disabled} onCheckedChange={onChange} />
      </div>
      {on && children && <div className="mt-3">{children}</div>}
    </div>
  )
}
