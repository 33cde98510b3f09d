/*
 * Shows one question of a started step with the time left, and decides where the buttons lead. The
 * seconds come from the step's `endsAt` and the service's clock; zero seconds or a `leftAt` ends
 * the step, which takes the question away and turns the forward button into the way out. The place
 * within the step is local state, while the answers are read from the application, so a saved
 * answer changes what the buttons do without any message between the two.
 */
import { ArrowRight, Timer } from 'lucide-react'
import { useState } from 'react'
import type { AskedBlock } from '../../../../model/careers/candidate'
import { durationLabel } from '../../../ui/files/duration-label'
import { ActionBar } from '../../frame/action-bar'
import { LEAD, PRIMARY, SECTION } from '../../frame/controls'
import { useNow } from '../../frame/site-times'
import { runTransition } from '../../frame/transition'
import { isAnswered } from '../answered'
import { nextMissing } from '../screens'
import { BackButton } from './back-button'
import { BlockAnswer } from './block-answer'
import type { StepProps } from './step-props'
import { useLeaveSignals } from './use-leave-signals'

/** The questions of a started step, one at a time, until its time is up. */
export function RunningStep(props: StepProps) {
  const { own, step } = props
  const { application } = own
  const secondsLeft = useSecondsLeft(props)
  const isClosed = Boolean(application.progress[step.id]?.leftAt)
  const isEnded = secondsLeft === 0 || isClosed
  const questions = useQuestions(props, isEnded)
  const { block, position, isMissing } = questions
  // Watches only a timed step that still runs; an untimed one has undefined seconds and reports
  // nothing.
  useLeaveSignals(secondsLeft !== undefined && !isEnded, application.id, block.id)
  const count = `Question ${position + 1} of ${step.blocks.length}`
  // The key on the question's block mounts BlockAnswer anew for each question, so no local state
  // passes from one to the next.
  return (
    <>
      {secondsLeft === undefined ? (
        <p className="text-muted text-sm">{count}</p>
      ) : (
        <div
          role="timer"
          aria-live="off"
          className={`flex items-center gap-2 text-sm ${secondsLeft < 60 ? 'text-bad' : 'text-muted'}`}
        >
          <Timer className="size-4" aria-hidden="true" />
          <span>
            <span className="num font-semibold text-base">{durationLabel(secondsLeft)}</span> left
          </span>
          <span className="ml-auto">{count}</span>
        </div>
      )}
      {isEnded ? (
        <div className="my-auto py-12 text-center">
          <p className={SECTION}>{isClosed ? 'You have left this step' : 'Time is up for this step'}</p>
          <p className={`${LEAD} mt-2`}>Your saved answers count.</p>
        </div>
      ) : (
        <div key={block.id} className={`mt-6 ${questions.hasMoved ? 'ap-enter' : ''}`}>
          <BlockAnswer own={own} block={block} />
        </div>
      )}
      <ActionBar
        note={
          isMissing && (
            <p id="need-it" role="alert" tabIndex={-1} className="font-medium text-bad text-sm outline-none">
              Answer this question to continue.
            </p>
          )
        }
      >
        <div className="flex gap-3 md:ml-auto">
          <BackButton onPress={questions.goBack} />
          <button type="button" className={`${PRIMARY} grow`} onClick={questions.goOn}>
            {questions.onwards}
            <ArrowRight className="ap-arrow" aria-hidden="true" />
          </button>
        </div>
      </ActionBar>
    </>
  )
}

/** The longest that a browser's timer takes. */
const NEVER = 2 ** 31 - 1

/** None on a step without a timer. */
function useSecondsLeft({ own, step }: StepProps) {
  const { endsAt } = own.application.progress[step.id] ?? {}
  const isTimed = Boolean(step.minutes && endsAt)
  // Called before the early return, since React needs the same hooks on every render; an untimed
  // step asks for a tick after some 24 days instead.
  useNow(isTimed ? 1000 : NEVER)
  if (!isTimed || !endsAt) return undefined
  // Measured on the service's clock, so a wrong clock on the device doesn't matter. With 90.4 s to
  // go this is 90; below half a second it is 0 and the step ends. In a step of 10 minutes, 601 is
  // cut to 600.
  const left = Math.round((Date.parse(endsAt) - own.now()) / 1000)
  // the answer was on its way for a moment: nobody has more than the whole time
  return Math.min(Math.max(0, left), (step.minutes ?? 0) * 60)
}

function useQuestions({ own, step, isFromReview, onBack, onNext }: StepProps, isEnded: boolean) {
  const { application } = own
  const { blocks } = step
  // Worked out once, on mount: the first question without an answer. When all have one, findIndex
  // gives -1 and the maximum makes it 0.
  const [{ position, hasMoved }, setPlace] = useState(() => ({
    position: Math.max(
      0,
      blocks.findIndex(({ id }) => !isAnswered(application.answers[id])),
    ),
    hasMoved: false,
  }))
  const [marked, setMarked] = useState('')
  // The step needs at least one block, as `block.id` is read on every render.
  const block = blocks[position] as AskedBlock
  const isOpen = !isAnswered(application.answers[block.id])
  // From the review the way leads over what is still missing, and undefined means nothing is.
  // Otherwise it is simply the next one: in a step of 4 blocks, position 3 gives 4, which equals
  // the length and so is the last.
  const next = isFromReview ? nextMissing(application, blocks, position) : position + 1
  const isLast = next === undefined || next === blocks.length || isEnded

  const moveTo = (position: number) =>
    runTransition(() => {
      setPlace({ position, hasMoved: true })
      setMarked('')
    })
  // The missing-answer note goes by itself once there is an answer or the time is up. On the first
  // question, or after the end, going back leaves the step through `onBack`, which may be absent.
  return {
    ...{ position, block, hasMoved },
    isMissing: marked === block.id && isOpen && !isEnded,
    onwards: !isLast ? 'Next question' : isFromReview ? 'Back to review' : 'Next step',
    goOn() {
      // After the end a required question holds nobody back, or they couldn't leave the step.
      if (!isEnded && block.required && isOpen) {
        setMarked(block.id)
        // The note exists only after the render that `setMarked` causes, so the focus waits for
        // the next frame.
        return requestAnimationFrame(() => document.getElementById('need-it')?.focus())
      }
      if (isLast) onNext()
      else moveTo(next)
    },
    goBack: position > 0 && !isEnded ? () => moveTo(position - 1) : onBack,
  }
}
