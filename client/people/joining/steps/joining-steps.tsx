import { Fragment, useEffect, useRef, useState } from 'react'
import type { Joiner } from '../../../../model/people/joining'
import { mergeClasses } from '../../../ui/merge-classes'
import { AboutYouStep } from './about-you-step'
import { ConsentStep } from './consent-step'
import { ContactStep } from './contact-step'
import { PayStep } from './pay-step'
import { SignStep } from './sign-step'
import { JOIN_STEPS, stepToFix } from './step-rules'
import { useTabState } from './use-tab-state'

interface JoiningStepsProps {
  token: string
  loaded: Joiner
  onSent(): void
}

const WELCOME = -1
const FORMS = [AboutYouStep, ContactStep, PayStep]

/** One step at a time; each is saved as it is left, so that people can stop and come back. */
export function JoiningSteps({ token, loaded, onSent }: JoiningStepsProps) {
  const [joiner, setJoiner] = useState(loaded)
  const next = Math.min(3, joiner.step)
  const start = joiner.sentBack ? stepToFix(joiner.sentBack) : next
  const [step, setStep] = useTabState(`join.${token}.at`, joiner.consent ? start : WELCOME)
  const { company, sentBack } = joiner
  const onBack = () => setStep(step - 1)
  const onSaved = (saved: Joiner) => {
    setJoiner(saved)
    setStep(step + 1)
  }
  const Form = FORMS[step]

  if (step === WELCOME) return <ConsentStep joiner={joiner} onAgree={() => setStep(next)} />
  return (
    <Fragment key={step}>
      <Progress company={company.name} step={step} joiner={joiner} />
      <StepHeading {...JOIN_STEPS[step]} />
      {sentBack && (
        <p
          role="status"
          className="mb-6 whitespace-pre-line rounded-md bg-warn-soft px-4 py-3 text-sm text-warn"
        >
          Please fix: {sentBack.fields.join(', ') || 'see the note'}. {sentBack.note}
        </p>
      )}
      {Form ? (
        <Form token={token} joiner={joiner} onBack={onBack} onSaved={onSaved} />
      ) : (
        <SignStep token={token} joiner={joiner} onBack={onBack} onSent={onSent} />
      )}
    </Fragment>
  )
}

function StepHeading({ title, sub }: { title?: string; sub?: string }) {
  const heading = useRef<HTMLHeadingElement>(null)
  // whoever can't see the page change hears where they are now
  useEffect(() => heading.current?.focus(), [])
  return (
    <header className="mt-8 mb-6">
      <h1 ref={heading} tabIndex={-1} className="font-semibold text-2xl tracking-[-0.02em] outline-none">
        {title}
      </h1>
      <p className="mt-1 text-muted text-reading">{sub}</p>
    </header>
  )
}

function Progress({ company, step, joiner }: { company: string; step: number; joiner: Joiner }) {
  const isDone = (place: number) =>
    place < step || (place !== step && joiner.data[`s${place}` as keyof Joiner['data']])
  return (
    <nav aria-label="Joining steps">
      <p className="flex justify-between text-compact text-muted">
        <span>Joining {company}</span>
        <span className="num">
          {step + 1} of {JOIN_STEPS.length}
        </span>
      </p>
      <ol className="mt-2 grid grid-cols-4 gap-1.5">
        {JOIN_STEPS.map(({ title }, place) => (
          <li
            key={title}
            aria-current={place === step ? 'step' : undefined}
            className={mergeClasses(
              'h-1 rounded-full bg-line-strong',
              isDone(place) && 'bg-foreground',
              place === step && 'bg-violet',
            )}
          >
            <span className="sr-only">
              {title}
              {isDone(place) && ' (done)'}
            </span>
          </li>
        ))}
      </ol>
    </nav>
  )
}
