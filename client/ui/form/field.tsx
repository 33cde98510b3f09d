import { cloneElement, type ReactElement, type ReactNode, useId } from 'react'
import { Optional } from './optional'

interface FieldProps {
  label: ReactNode
  optional?: boolean
  hint?: ReactNode
  error?: ReactNode
  id?: string
  children: ReactElement<{ id?: string; 'aria-describedby'?: string; 'aria-invalid'?: boolean }>
}

/** Ties a label and a hint, or what is wrong, to one control. */
export function Field({ label, optional, hint, error, id, children }: FieldProps) {
  const made = useId()
  const control = id ?? children.props.id ?? made
  const note = error ?? hint
  return (
    <div className="grid grid-cols-1 content-start gap-1.5">
      <label id={`${control}-label`} htmlFor={control} className="font-medium text-compact">
        {label}
        {optional && <Optional />}
      </label>
      {cloneElement(children, {
        id: control,
        ...(note && { 'aria-describedby': `${control}-hint` }),
        ...(error && { 'aria-invalid': true }),
      })}
      {note && (
        <p
          id={`${control}-hint`}
          role={error ? 'alert' : undefined}
          className={error ? 'text-bad text-compact' : 'text-compact text-muted'}
        >
          {note}
        </p>
      )}
    </div>
  )
}
