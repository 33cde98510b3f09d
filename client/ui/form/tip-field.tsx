import { cloneElement, type ReactElement, type ReactNode, useId } from 'react'
import { InfoTip } from '../info-tip'

interface TipFieldProps {
  label: string
  /** explains it, behind a small button */
  tip?: ReactNode
  tour?: string
  children: ReactElement<{ id?: string }>
}

/** One control under its label, with what there is to know about it. */
export function TipField({ label, tip, tour, children }: TipFieldProps) {
  const made = useId()
  const id = children.props.id ?? made
  return (
    <div data-tour={tour} className="grid content-start gap-1.5">
      <div className="flex min-h-6 items-center gap-1">
        <label htmlFor={id} id={`${id}-label`} className="font-medium text-compact">
          {label}
        </label>
        {tip && <InfoTip label={`About ${label.toLowerCase()}`}>{tip}</InfoTip>}
      </div>
      {cloneElement(children, { id })}
    </div>
  )
}
