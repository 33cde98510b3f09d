/*
 * Chooses between the start screen and the running questions of a step, by whether the application
 * has progress for it. Pressing Start first waits for earlier answers where that matters, then
 * asks the service to start the step and puts the application it returns in place of the old one.
 * That application carries the new progress, so the screen changes without a state of its own for
 * "started".
 */
import { ArrowRight, Clock, ListChecks } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { ApplicationStep } from '../../../../model/careers/candidate'
import { Spinner } from '../../../ui/spinner'
import { candApi, siteErrorText } from '../../cand-api'
import { ActionBar } from '../../frame/action-bar'
import { PRIMARY } from '../../frame/controls'
import { runTransition } from '../../frame/transition'
import { isOver } from '../screens'
import type { OwnApplication } from '../use-application'
import { BackButton } from './back-button'
import { RunningStep } from './running-step'
import type { StepProps } from './step-props'

/** A short test: what to expect, and once it's started, one question after another. */
export const StepRunner = (props: StepProps) =>
  props.own.application.progress[props.step.id] ? <RunningStep {...props} /> : <StartScreen {...props} />

/**
 * Shown while the step has no progress, so nothing here has begun to count down. The note on the
 * timer appears only if the step has minutes, and the back button only if there is somewhere to
 * go.
 */
function StartScreen({ own, step, onBack }: StepProps) {
  const { application } = own
  const { isStarting, error, start } = useStart(own, step)
  // Where there is one attempt, finds the first step that was started and isn't over, to warn that
  // it closes. The step on this screen can't be found, as it has no progress yet.
  const closes = application.oneAttempt
    ? application.steps.find(one => application.progress[one.id] && !isOver(application, one, own.now()))
    : undefined
  return (
    <>
      <dl className="grid grid-cols-2 gap-3">
        <Fact icon={<ListChecks />} label="Questions">
          {step.blocks.length}
        </Fact>
        <Fact icon={<Clock />} label={step.minutes ? 'Time limit' : 'Time'}>
          {step.minutes ? `${step.minutes} min` : 'No limit'}
        </Fact>
      </dl>
      <div className="mt-6 space-y-4 text-base leading-relaxed">
        {step.intro && <p className="whitespace-pre-line">{step.intro}</p>}
        {step.introBn && (
          <p lang="bn" className="whitespace-pre-line">
            {step.introBn}
          </p>
        )}
        {step.minutes && (
          <p>The timer starts when you press Start and keeps running if you leave. Find a quiet moment.</p>
        )}
        {closes && <p>Once you start, you can't go back to {closes.t}.</p>}
        {application.aiPolicy && <p className="text-muted">{application.aiPolicy}</p>}
      </div>
      <ActionBar
        note={
          error && (
            <p role="alert" className="text-bad text-sm">
              {error}
            </p>
          )
        }
      >
        <div className="flex gap-3 md:ml-auto">
          {onBack && <BackButton onPress={onBack} />}
          <button type="button" className={`${PRIMARY} grow`} disabled={isStarting} onClick={start}>
            Start
            {isStarting ? <Spinner /> : <ArrowRight className="ap-arrow" aria-hidden="true" />}
          </button>
        </div>
      </ActionBar>
    </>
  )
}

/**
 * The icon's size is set from the surrounding `dt`, so callers pass a bare icon.
 */
const Fact = ({ icon, label, children }: { icon: ReactNode; label: string; children: ReactNode }) => (
  <div className="rounded-xl border border-line bg-card p-4">
    <dt className="flex items-center gap-2 text-compact text-muted [&_svg]:size-4">
      {icon}
      {label}
    </dt>
    <dd className="mt-1 font-semibold text-lg">{children}</dd>
  </div>
)

/** What was answered before has to be in: the next step may close the ones behind it. */
function useStart({ application, saves, outbox, replace }: OwnApplication, step: ApplicationStep) {
  const [isStarting, setStarting] = useState(false)
  const [error, setError] = useState('')
  const start = async () => {
    setStarting(true)
    setError('')
    try {
      // Has to come before the start. If it fails, the catch below shows why and the step isn't
      // started, so its timer doesn't run while older answers are still on the device.
      if (application.oneAttempt) await outbox.arrived(Object.keys(saves))
      const started = await candApi.startStep(application.id, step.id)
      // `isStarting` stays true after success: the button remains disabled until RunningStep takes
      // its place, and a second press can't start the step again.
      runTransition(() => replace(started))
    } catch (error) {
      setError(siteErrorText(error))
      // Only a failure frees the button, so that they can try again.
      setStarting(false)
    }
  }
  return { isStarting, error, start }
}
