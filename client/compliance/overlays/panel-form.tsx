import type { ReactNode } from 'react'
import { Button } from '../../ui/button'
import { FormError } from '../../ui/form/form-error'
import { PanelSheet } from '../../ui/form/panel-sheet'
import type { TourSpec } from '../../ui/tours'

interface PanelFormProps {
  title: string
  desc?: string | undefined
  tour?: TourSpec
  /** of `useSaving` */
  busy: boolean
  error: string
  disabled: boolean
  label: string
  busyLabel: string
  /** the name a guided tour points its step at */
  stepTour?: string
  info?: ReactNode
  onSave?: (() => void) | undefined
  onClose(): void
  children: ReactNode
}

/** A form over a page, with its one step at the foot; only to read without `onSave`. */
export function PanelForm({ title, desc, tour, onSave, onClose, children, ...step }: PanelFormProps) {
  const { busy, error, disabled, label, busyLabel, stepTour, info } = step
  return (
    <PanelSheet
      open
      wide
      title={title}
      desc={desc}
      tour={tour}
      onClose={onClose}
      footer={
        onSave && (
          <div className="flex w-full flex-wrap items-center justify-end gap-3">
            <FormError error={error} />
            {info}
            <Button
              data-tour={stepTour}
              disabled={busy || disabled}
              onClick={onSave}
              className="max-sm:h-11 max-sm:w-full"
            >
              {busy ? busyLabel : label}
            </Button>
          </div>
        )
      }
    >
      {children}
    </PanelSheet>
  )
}
