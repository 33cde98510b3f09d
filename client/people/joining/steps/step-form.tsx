/*
 * Wraps the fields of a step in a form with a bar at the bottom for the error, the way back, the
 * submit button and what is still missing. The step decides what is missing and what happens next;
 * a non-empty missing text both disables the button and is shown beside it.
 */
import { ArrowLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '../../../ui/button'
import { FormError } from '../../../ui/form/form-error'
import { Spinner } from '../../../ui/spinner'

interface StepFormProps {
  busy?: boolean
  error?: string
  /** what is still to be given */
  missing?: string
  label?: string
  /**
   * Without it no back button is drawn.
   */
  onBack?(): void
  onNext(): void
  children: ReactNode
}

/** A joining step: what it asks, and the way on, which says what it still waits for. */
export function StepForm({
  busy = false,
  error,
  missing,
  label = 'Save and continue',
  onBack,
  onNext,
  children,
}: StepFormProps) {
  // noValidate turns off the browser's own messages, as the missing text does that work.
  return (
    <form
      noValidate
      className="grid gap-5"
      onSubmit={event => {
        // Otherwise the browser would send the form itself and reload the page.
        event.preventDefault()
        // Holds to the same condition as the button, for a submit that doesn't come from a click
        // on it.
        if (!busy && !missing) onNext()
      }}
    >
      {children}
      <div className="sticky bottom-0 -mx-5 flex flex-wrap items-center gap-3 border-line border-t bg-background px-5 py-4 *:[[role=alert]]:basis-full">
        <FormError error={error} />
        {onBack && (
          <Button variant="outline" size="icon" aria-label="Back" className="size-11" onClick={onBack}>
            <ArrowLeft />
          </Button>
        )}
        <Button type="submit" disabled={busy || Boolean(missing)} className="h-11 px-6 max-sm:grow">
          {busy && <Spinner />}
          {label}
        </Button>
        {missing && (
          <p role="status" className="text-compact text-muted max-sm:basis-full">
            {missing}
          </p>
        )}
      </div>
    </form>
  )
}
