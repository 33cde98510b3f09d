import { Mail } from 'lucide-react'
import { FIELD, LABEL } from '../frame/controls'
import { GoogleSignIn } from './google-sign-in'
import { StepForm } from './step-form'
import type { SignInSteps } from './use-sign-in-steps'

/** `next` is where Google's sign-in comes back to; empty where that isn't offered. */
export const EmailStep = ({ steps, next }: { steps: SignInSteps; next: string }) => (
  <StepForm
    steps={steps}
    action={
      <>
        {!steps.busy && <Mail aria-hidden="true" />}
        Email me a code
      </>
    }
    canGoOn={steps.address !== ''}
    onSubmit={steps.sendCode}
    after={
      <p className="text-compact text-muted">
        The same email lets you come back to your application any time.
      </p>
    }
  >
    {next && <GoogleSignIn next={next} />}
    <label className="block">
      <span className={LABEL}>Email</span>
      <input
        type="email"
        inputMode="email"
        autoComplete="email"
        placeholder="rahima@example.com"
        // biome-ignore lint/a11y/noAutofocus: it's the one thing to do here
        autoFocus={!next}
        value={steps.email}
        onChange={event => steps.setEmail(event.target.value)}
        aria-describedby={steps.error ? 'cand-err' : undefined}
        className={FIELD}
      />
    </label>
  </StepForm>
)
