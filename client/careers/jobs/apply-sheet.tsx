/*
 * Draws the sheet for whichever step `steps` is at: age, sign-in or consent. It holds no progress
 * itself: buttons and sign-in call back into `steps`, and the next `step` decides what is drawn.
 * No step at all means the sheet is closed.
 */
import type { PublicJob } from '../../../model/careers/public-job'
import { PRIMARY, QUIET, SECONDARY } from '../frame/controls'
import { SiteSheet } from '../frame/site-sheet'
import { useCandidateSignIn } from '../sign-in/use-candidate-sign-in'
import { ConsentBlock } from './consent-block'
import type { ApplySteps } from './use-apply-steps'

/** What stands between a job and its application, over the job's page. */
export function ApplySheet({ page, steps }: { page: PublicJob; steps: ApplySteps }) {
  const { job, company, google, minAge } = page
  const { step } = steps
  // Called on every draw, since a hook can't sit behind a condition; `open` tells it whether its
  // step is showing. It supplies the title, description and body for that step.
  const signIn = useCandidateSignIn({
    ...{ open: step === 'sign-in', onDone: steps.signedIn },
    ...{ next: steps.next, google, company: company.name },
  })
  // The sheet can only ask to be closed: a change to open is ignored, as opening comes from `step`
  // alone.
  return (
    <SiteSheet
      open={step !== undefined}
      onOpenChange={open => open || steps.close()}
      title={step === 'sign-in' ? signIn.title : step === 'consent' ? 'Before you start' : 'First, your age'}
      desc={step === 'sign-in' ? signIn.desc : `Applying for ${job.title} at ${company.name}.`}
    >
      {step === 'age' && <AgeStep age={minAge} steps={steps} />}
      {step === 'sign-in' && signIn.body}
      {step === 'consent' && <ConsentBlock page={page} steps={steps} />}
    </SiteSheet>
  )
}

/**
 * Saying no doesn't leave the step; `isTooYoung` swaps the question for the refusal. Someone with
 * an application under way can go on to sign in without answering.
 */
function AgeStep({ age, steps }: { age: number; steps: ApplySteps }) {
  if (steps.isTooYoung)
    return (
      <p role="status" className="text-base leading-relaxed">
        Sorry, you need to be {age} or older to apply for this job. Nothing has been saved.
      </p>
    )
  return (
    <div className="ap-enter">
      <p className="font-medium text-lg">Are you {age} or older?</p>
      <div className="mt-4 grid grid-cols-2 gap-3">
        <button type="button" className={PRIMARY} onClick={steps.sayOldEnough}>
          Yes, I am
        </button>
        <button type="button" className={SECONDARY} onClick={steps.sayTooYoung}>
          No
        </button>
      </div>
      <button type="button" className={`${QUIET} mt-3 w-full`} onClick={steps.goOnWithEarlier}>
        Already started this application? Sign in
      </button>
    </div>
  )
}
