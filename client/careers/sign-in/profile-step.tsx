/*
 * Asks for a name and a number where the candidate's record lacks either. What is typed lives in
 * the steps passed in, and saving it ends in their onDone.
 */
import { FIELD, LABEL } from '../frame/controls'
import { StepForm } from './step-form'
import type { SignInSteps } from './use-sign-in-steps'

/**
 * canSave wants 2 characters of name and 8 of number, counted after trimming. Whichever the record
 * already had is filled in beforehand.
 */
export const ProfileStep = ({ steps }: { steps: SignInSteps }) => (
  <StepForm steps={steps} action="Continue" canGoOn={steps.canSave} onSubmit={steps.saveProfile}>
    <label className="block">
      <span className={LABEL}>Full name</span>
      <input
        autoComplete="name"
        // biome-ignore lint/a11y/noAutofocus: the step has just been asked for
        autoFocus
        value={steps.name}
        onChange={event => steps.setName(event.target.value)}
        className={FIELD}
      />
    </label>
    <label className="block">
      <span className={LABEL}>Mobile number</span>
      <input
        type="tel"
        autoComplete="tel"
        placeholder="01XXXXXXXXX"
        value={steps.phone}
        onChange={event => steps.setPhone(event.target.value)}
        className={FIELD}
      />
    </label>
  </StepForm>
)
