/*
 * Draws the page for starting an application without the job's description: a header, then one
 * card whose contents follow steps.step. While signing in, the card shows the body from
 * useCandidateSignIn inside AgeFirst, which holds it back until the age is ticked. Once signed in,
 * useApplySteps moves on to consent and the same card shows ConsentBlock, or it opens an
 * application they already have.
 */
import { Clock, MapPin } from 'lucide-react'
import { type SyntheticEvent, useState } from 'react'
import type { PublicJob } from '../../../model/careers/public-job'
import { workTypeLabel } from '../../../model/hiring/job'
import { Spinner } from '../../ui/spinner'
import { DISPLAY, SECTION } from '../frame/controls'
import { SiteFrame } from '../frame/site-frame'
import { useCandidateSignIn } from '../sign-in/use-candidate-sign-in'
import { AgeTick } from './age-tick'
import { ClosedNote } from './closed-note'
import { ConsentBlock } from './consent-block'
import { HowApplyingWorks } from './how-applying-works'
import type { ApplySteps } from './use-apply-steps'

interface StartViewProps {
  page: PublicJob
  steps: ApplySteps
  /** leaves out how applying works */
  isShort: boolean
}

/** For whoever read about the job elsewhere, and comes to apply. */
export function StartView({ page, steps, isShort }: StartViewProps) {
  const { job, company, accent, open, google } = page
  // Called at every render, as hooks must be, with open telling it whether signing in is the step
  // at hand. What it returns is drawn only outside the consent step.
  const signIn = useCandidateSignIn({
    ...{ open: steps.step === 'sign-in', onDone: steps.signedIn },
    ...{ next: steps.next, google, company: company.name },
  })
  // The heading, the line under it and the contents of the card all turn on this, so they change
  // together.
  const isConsent = steps.step === 'consent'
  // An empty location is dropped before joining, so the work type stands alone with no dot in
  // front.
  const place = [job.location, workTypeLabel(job.workType)].filter(Boolean).join(' · ')
  // A spinner fills the card when there is no step, which is the case from the moment an
  // application is being opened.
  return (
    <SiteFrame company={company} accent={accent}>
      <div className="ap-enter pt-6 sm:pt-12">
        <header>
          <p className="font-medium text-muted">Applying for</p>
          <h1 className={`${DISPLAY} mt-1`}>{job.title}</h1>
          <p className="mt-4 flex flex-wrap gap-x-5 gap-y-1 text-muted text-reading [&_svg]:size-4">
            {place && (
              <span className="inline-flex items-center gap-1.5">
                <MapPin aria-hidden="true" />
                {place}
              </span>
            )}
            <span className="inline-flex items-center gap-1.5">
              <Clock aria-hidden="true" />
              About {job.minutes} min
            </span>
          </p>
        </header>
        {open ? (
          <section className="mt-8 rounded-xl border border-line bg-card p-5 shadow-raised sm:p-7">
            <h2 className={SECTION}>{isConsent ? 'Before you start' : signIn.title}</h2>
            <p className="mt-1.5 mb-6 text-muted text-reading">
              {isConsent ? `What ${company.name} does with your application.` : signIn.desc}
            </p>
            {steps.step === 'sign-in' && <AgeFirst page={page} steps={steps} signIn={signIn.body} />}
            {isConsent && <ConsentBlock page={page} steps={steps} />}
            {!steps.step && (
              <p role="status" aria-label="Loading">
                <Spinner />
              </p>
            )}
          </section>
        ) : (
          <ClosedNote />
        )}
        {!isShort && <HowApplyingWorks page={page} />}
      </div>
    </SiteFrame>
  )
}

/** Signing in does nothing until they said that they are old enough. */
function AgeFirst({ page, steps, signIn }: Omit<StartViewProps, 'isShort'> & { signIn: React.ReactNode }) {
  const [nudge, setNudge] = useState(false)
  // Bound to the capture phase, so it runs before the handlers inside the sign-in and can stop the
  // event from reaching them. Of clicks it holds only those on links and buttons, so a field can
  // still be clicked into. Submits are held whatever they come from, which covers pressing Enter
  // in a field.
  const holdBack = (event: SyntheticEvent) => {
    const isPress = event.type === 'click'
    if (steps.isOldEnough || (isPress && !(event.target as Element).closest('a, button'))) return
    event.preventDefault()
    event.stopPropagation()
    setNudge(true)
    // The id has to match an element on the page; without a match the focus stays where it was.
    document.getElementById('ap-age')?.focus()
  }
  // Goes through steps.tickAge, which also stores the tick for the tab, so it is still set after
  // signing in elsewhere.
  const tick = (isTicked: boolean) => {
    setNudge(false)
    steps.tickAge(isTicked)
  }
  // AgeTick stands outside the wrapper, or its own clicks would pass through holdBack as well.
  return (
    <>
      <AgeTick age={page.minAge} checked={steps.isOldEnough} onChange={tick} nudge={nudge} />
      <div className="mt-5" onClickCapture={holdBack} onSubmitCapture={holdBack}>
        {signIn}
      </div>
    </>
  )
}
