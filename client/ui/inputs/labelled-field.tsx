import type { ReactNode } from 'react'
import { mergeClasses } from '../merge-classes'

/** A name over what isn't a single control. */
export function LabelledField({
  label,
  hint,
  isSmall = false,
  children,
}: {
  label: string
  hint?: ReactNode
  /** as in a form of single controls */
  isSmall?: boolean
  children: ReactNode
}) {
  return (
    <div>
      <p className={mergeClasses('font-medium', isSmall ? 'text-compact' : 'text-sm')}>{label}</p>
      {hint && <p className="mt-0.5 text-compact text-muted">{hint}</p>}
      <div className="mt-2">{children}</div>
    </div>
  )
}
