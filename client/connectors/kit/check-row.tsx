/*
 * Draws a checkbox row with a label and an optional hint, its value held by the parent.
 */
import { type ReactNode, useId } from 'react'
import { Checkbox } from '../../ui/checkbox'
import { mergeClasses } from '../../ui/merge-classes'

interface CheckRowProps {
  checked: boolean
  /**
   * Gets a plain boolean: anything the checkbox reports other than true, such as "indeterminate",
   * counts as false.
   */
  onChange(checked: boolean): void
  label: ReactNode
  hint?: ReactNode
  disabled?: boolean
}

export function CheckRow({ checked, onChange, label, hint, disabled = false }: CheckRowProps) {
  // Links the label to the box, so pressing the text or hint ticks it.
  const id = useId()
  return (
    <div className={mergeClasses('flex items-start gap-3 px-3', disabled ? 'opacity-50' : 'hover:bg-hover')}>
      <Checkbox
        id={id}
        className="mt-3"
        checked={checked}
        disabled={disabled}
        onCheckedChange={now => onChange(now === true)}
      />
      <label htmlFor={id} className="min-w-0 grow py-2.5 text-sm">
        {label}
        {hint && <span className="block text-compact text-muted">{hint}</span>}
      </label>
    </div>
  )
}
