/*
 * Draws the step where the mailed code is typed. It keeps no state: values and handlers come from
 * the steps passed in, while StepForm shows the error and guards the submit.
 */
import { ArrowLeft } from 'lucide-react'
import { LABEL, QUIET } from '../frame/controls'
import { CodeInput } from './code-input'
import { StepForm } from './step-form'
import type { SignInSteps } from './use-sign-in-steps'

/**
 * The sixth digit already starts verifying, so Continue serves to try again a code that was kept
 * after the line dropped. While resendIn is above 0, sending again is shut.
 */
export const CodeStep = ({ steps }: { steps: SignInSteps }) => (
  <StepForm
    steps={steps}
    action="Continue"
    canGoOn={steps.canVerify}
    onSubmit={steps.verify}
    after={
      <div className="-mx-3 flex justify-between">
        <button type="button" className={QUIET} onClick={steps.changeEmail}>
          <ArrowLeft aria-hidden="true" />
          Change email
        </button>
        <button
          type="button"
          className={QUIET}
          disabled={steps.busy || steps.resendIn > 0}
          onClick={steps.sendCode}
        >
          {steps.resendIn ? `Send again in ${steps.resendIn}s` : 'Send again'}
        </button>
      </div>
    }
  >
    <label htmlFor="cand-code" className={LABEL}>
      6-digit code
    </label>
    <CodeInput
      value={steps.code}
      onChange={steps.typeCode}
      disabled={steps.busy}
      invalid={steps.error !== ''}
      inputRef={steps.codeField}
    />
  </StepForm>
)
