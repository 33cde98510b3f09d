import type { ReactNode } from 'react'
import { Spinner } from '../../ui/spinner'
import { PRIMARY } from '../frame/controls'
import type { SignInSteps } from './use-sign-in-steps'

interface StepFormProps {
  steps: SignInSteps
  /** what its main button says, and the icon beside it */
  action: ReactNode
  canGoOn: boolean
  onSubmit(): void
  children: ReactNode
  /** stands under the button */
  after?: ReactNode
}

/** A step of signing in: its fields, what was wrong, and the button that goes on. */
export const StepForm = ({ steps, action, canGoOn, onSubmit, children, after }: StepFormProps) => (
  <form
    className="ap-enter space-y-4"
    onSubmit={event => {
      event.preventDefault()
      if (canGoOn && !steps.busy) onSubmit()
    }}
  >
    {children}
    {steps.error && (
      <p id="cand-err" role="alert" className="text-bad text-sm">
        {steps.error}
      </p>
    )}
    <button type="submit" className={`${PRIMARY} w-full`} disabled={steps.busy || !canGoOn}>
      {steps.busy && <Spinner />}
      {action}
    </button>
    {after}
  </form>
)
