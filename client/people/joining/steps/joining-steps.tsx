/*
 * Leads a joiner from the greeting through three forms to signing. The step number ties it
 * together: it picks the form, the heading and the progress marks. Each form hands back the saved
 * joiner, which replaces the one held here before the next step opens. The last step is the
 * contract reader where there is a contract and the first three steps are saved, else the sign
 * step.
 */
import { ArrowLeft } from 'lucide-react'
import { Fragment, useEffect, useRef, useState } from 'react'
import { joinSteps } from '../../../../model/people/join-steps'
import type { Joiner } from '../../../../model/people/joining'
import { keepMailState } from '../../../core/mail-state'
import { Button } from '../../../ui/button'
import { AboutYouStep } from './about-you-step'
import { ConsentStep } from './consent-step'
import { ContactStep } from './contact-step'
import { ContractStep } from './contract/contract-step'
import { JoiningProgress } from './joining-progress'
import { PayStep } from './pay-step'
import { SignStep } from './sign-step'
import { stepToFix } from './step-rules'
import type { JoinApi } from './use-join-api'
import { useTabState } from './use-tab-state'

interface JoiningStepsProps {
  join: JoinApi
  loaded: Joiner
  onSent(): void
  /** where they came from, if it was a page */
  back?: { label: string; go(): void }
}

/**
 * One before the first form, so going back from step 0 lands on the greeting with no special case.
 */
const WELCOME = -1
/**
 * The place in this list is the step number and has to match `joinSteps` and the `s0` to `s2`
 * flags.
 */
const FORMS = [AboutYouStep, ContactStep, PayStep]

/** One step at a time; each is saved as it is left, so that people can stop and come back. */
export function JoiningSteps({ join, loaded, onSent, back }: JoiningStepsProps) {
  // `loaded` only sets the start; after that the answers to saves are what counts.
  const [joiner, setJoiner] = useState(loaded)
  useEffect(() => keepMailState(loaded.mails), [loaded])
  // Capped at the last step: a joiner at 4 opens at 3.
  const next = Math.min(3, joiner.step)
  const start = joiner.sentBack ? stepToFix(joiner.sentBack) : next
  // The start counts only when this tab has no step kept for the invite, so a reloaded page opens
  // where they left off.
  const [step, setStep] = useTabState(`join.${join.keptAs}.at`, joiner.consent ? start : WELCOME)
  const { contract, data, sentBack } = joiner
  const onBack = () => setStep(step - 1)
  const onSaved = (saved: Joiner) => {
    setJoiner(saved)
    setStep(step + 1)
  }
  // Undefined for -1 and 3, which leads to the greeting and the sign step below.
  const Form = FORMS[step]

  // Stands after all the hooks, as their order mustn't change between renders. The contract has
  // its own layout, so the progress is left out.
  if (step === 3 && contract && data.s0 && data.s1 && data.s2)
    return <ContractStep join={join} joiner={joiner} onBack={onBack} onSent={onSent} />
  // The key remounts everything but the progress on each change of step, and so lets the heading's
  // mount effect run again.
  return (
    <div className="mx-auto max-w-[600px] lg:grid lg:max-w-none lg:grid-cols-[260px_minmax(0,600px)] lg:justify-center lg:gap-20">
      <JoiningProgress joiner={joiner} step={step} />
      <Fragment key={step}>
        {step === WELCOME ? (
          <div className="min-w-0">
            {back && (
              <Button variant="ghost" className="mb-4 -ml-3" onClick={back.go}>
                <ArrowLeft />
                {back.label}
              </Button>
            )}
            <ConsentStep joiner={joiner} onAgree={() => setStep(next)} />
          </div>
        ) : (
          <div className="min-w-0">
            <StepHeading {...joinSteps(contract)[step]} />
            {sentBack && (
              <p
                role="status"
                className="mb-6 whitespace-pre-line rounded-md bg-warn-soft px-4 py-3 text-sm text-warn"
              >
                Please fix: {sentBack.fields.join(', ') || 'see the note'}. {sentBack.note}
              </p>
            )}
            {Form ? (
              <Form join={join} joiner={joiner} onBack={onBack} onSaved={onSaved} />
            ) : (
              <SignStep join={join} joiner={joiner} onBack={onBack} onSent={onSent} />
            )}
          </div>
        )}
      </Fragment>
    </div>
  )
}

/**
 * Both are optional because a step without an entry in `joinSteps` spreads to nothing.
 */
function StepHeading({ title, sub }: { title?: string; sub?: string }) {
  const heading = useRef<HTMLHeadingElement>(null)
  useEffect(() => {
    // whoever can't see the page change hears where they are now
    heading.current?.focus({ preventScroll: true })
    // Focusing was told not to scroll, so this does it and respects the heading's scroll margin.
    heading.current?.scrollIntoView()
  }, [])
  return (
    <header className="mb-6 max-lg:mt-8">
      <h1
        ref={heading}
        tabIndex={-1}
        // with all that stands above it, up to the top of the page
        className="scroll-mt-60 font-semibold text-2xl tracking-[-0.02em] outline-none"
      >
        {title}
      </h1>
      <p className="mt-1 text-muted text-reading">{sub}</p>
    </header>
  )
}
