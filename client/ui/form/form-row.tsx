import type { ReactNode } from 'react'
import { lowerFirst } from '../../../model/words'
import { mergeClasses } from '../merge-classes'
import { InfoPopover } from './info-popover'

interface FormRowProps {
  label?: ReactNode
  /** the id of its control */
  htmlFor?: string
  hint?: ReactNode
  info?: ReactNode
  /** the name a guided tour points at */
  tour?: string
  className?: string
  children: ReactNode
}

/** One line of a form in a panel: what it's about, its control, and a word of help. */
export function FormRow({ label, htmlFor, hint, info, tour, className, children }: FormRowProps) {
  return (
    <div data-tour={tour} className={mergeClasses('mt-4', className)}>
      {label && (
        <div className="mb-1.5 flex items-center gap-1.5">
          <label htmlFor={htmlFor} className="font-medium text-compact">
            {label}
          </label>
          {info && <InfoPopover label={aboutLabel(label)}>{info}</InfoPopover>}
        </div>
      )}
      {children}
      {hint && <p className="mt-1.5 text-compact text-muted">{hint}</p>}
    </div>
  )
}

/** "About pay day" for "Pay day (each month)" */
const aboutLabel = (label: ReactNode) =>
  typeof label === 'string' ? `About ${lowerFirst(label.replace(/\s*\([^)]*\)\s*$/, ''))}` : undefined
