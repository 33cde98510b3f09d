/*
 * Shows a congratulation built from `welcome`, with a button that does no more than move `signIn`
 * on to the email step. That step reads the same `welcome`, so its wording follows on from this
 * one.
 */
import { Check, Mail } from 'lucide-react'
import { Button } from '../../ui/button'
import { PagePreview } from '../../ui/page-preview'
import { Spinner } from '../../ui/spinner'
import { StepTitle } from './step-parts'
import type { SignIn } from './use-sign-in'

/** Greets somebody who got the job and comes in for the first time. */
export function HiredStep({ signIn: { welcome, setStep } }: { signIn: SignIn }) {
  // `welcome` can still be undefined while this step stands; the destructuring below would throw
  // without this return.
  if (!welcome)
    return (
      <p role="status" className="flex justify-center">
        <Spinner />
        <span className="sr-only">Loading</span>
      </p>
    )
  // `company` and `hint` may be empty: with company "Padma" the line reads "You got the job at
  // Padma.", without one "You got the job."
  const { first, company, hint } = welcome
  return (
    <div className="vkx-stagger">
      <div className="relative mx-auto mb-6 w-fit">
        <PagePreview page="hiring.candidates" />
        <span className="absolute -right-2 bottom-2 grid size-14 place-items-center rounded-full bg-good text-background shadow-md">
          <Check aria-hidden="true" className="size-7" />
        </span>
      </div>
      <StepTitle title={`Congratulations, ${first}`}>
        You got the job{company && ` at ${company}`}. Sign in with the email you applied with.
      </StepTitle>
      {hint && (
        <p className="mb-6 flex items-center gap-2 text-muted text-sm">
          <Mail aria-hidden="true" className="size-4" />
          {hint}
        </p>
      )}
      <Button className="pa-cta h-11 w-full text-reading" onClick={() => setStep('email')}>
        Sign in
      </Button>
    </div>
  )
}
