/*
 * Lays out an application that isn't sent yet as a row of screens: the form, the steps and a
 * review. The hook for the screens holds the position and the moves between them, and the header,
 * the heading, the lead and the content all follow its current screen. Each screen gets goOn or
 * the screens themselves, so moving on goes through that one hook.
 */
import { DISPLAY, LEAD } from '../frame/controls'
import { SiteFrame } from '../frame/site-frame'
import { useNow } from '../frame/site-times'
import { ApplicationForm } from './form/application-form'
import { ReviewAndSend } from './review-and-send'
import { minutesLeft } from './screens'
import { StepRunner } from './step/step-runner'
import type { OwnApplication } from './use-application'
import { type Screens, useScreens } from './use-screens'

/** An application until it is sent: its form, its steps, and a last look. */
export function ApplicationSteps({ own }: { own: OwnApplication }) {
  const { application } = own
  const screens = useScreens(own)
  // The heading's ref goes on an h1 with tabIndex -1, which lets code move the focus there
  // although the Tab key skips it.
  const { screen, heading, goOn, goBack, isFromReview } = screens
  // The content is keyed by the screen's id, so going from one step to the next mounts a new
  // StepRunner. Without the key React would reuse the old one, and its local state would leak into
  // the next step.
  return (
    <SiteFrame company={application.company} accent={application.accent} footer={false}>
      <StepsHeader own={own} screens={screens} />
      <h1 ref={heading} tabIndex={-1} className={`${DISPLAY} mt-8 outline-none`}>
        {screen.kind === 'review' ? 'Check and send' : screen.label}
      </h1>
      <Lead own={own} kind={screen.kind} />
      <div key={screen.id} className="mt-8 flex grow flex-col">
        {screen.kind === 'form' && <ApplicationForm own={own} onNext={goOn} />}
        {screen.kind === 'step' && (
          <StepRunner
            own={own}
            step={screen.step}
            isFromReview={isFromReview}
            onBack={goBack}
            onNext={goOn}
          />
        )}
        {screen.kind === 'review' && <ReviewAndSend own={own} screens={screens} />}
      </div>
    </SiteFrame>
  )
}

/** More don't fit side by side on a phone. */
const MOST_LABELS = 4

/**
 * Shows how far they are and about how long the rest takes. Only the screens from the current one
 * on go into the minutes, and the review shows "Last step" instead.
 */
function StepsHeader({
  own: { application, now },
  screens: { screens, screen, position },
}: {
  own: OwnApplication
  screens: Screens
}) {
  // With 4 screens the labels stay visible on a phone. With 5 they are left to screen readers
  // there, and come back from the sm width up.
  const hasRoom = screens.length <= MOST_LABELS
  // a step's clock runs
  useNow()
  // Position counts from zero. At position 2 of 4 the text says "3 of 4", the first two bars are
  // full, the third is half full and the last is empty.
  return (
    <nav aria-label="Application steps" className="pt-2">
      <p className="flex justify-between gap-4 text-compact text-muted">
        <span className="truncate">
          {position + 1} of {screens.length} · {application.job.title}
        </span>
        <span className="shrink-0">
          {screen.kind === 'review'
            ? 'Last step'
            : `About ${minutesLeft(application, screens.slice(position), now())} min left`}
        </span>
      </p>
      <ol className="mt-3 flex gap-1.5">
        {screens.map(({ id, label }, place) => (
          <li key={id} className="min-w-0 flex-1" aria-current={place === position ? 'step' : undefined}>
            <span className="block h-1 overflow-hidden rounded-full bg-line-strong">
              <span
                className="block h-full rounded-full bg-violet transition-[width] duration-300"
                style={{ width: place < position ? '100%' : place === position ? '50%' : 0 }}
              />
            </span>
            <span
              className={`mt-1.5 block truncate text-2xs sm:text-compact ${place === position ? 'font-medium' : 'text-faint'} ${hasRoom ? '' : 'max-sm:sr-only'}`}
            >
              {label}
              <span className="sr-only">
                {place === position ? ' (current)' : place < position ? ' (done)' : ''}
              </span>
            </span>
          </li>
        ))}
      </ol>
    </nav>
  )
}

/**
 * The sentence under the heading, for the form and the review; a step gets none here.
 */
function Lead({
  own: { application, coming },
  kind,
}: {
  own: OwnApplication
  kind: 'form' | 'step' | 'review'
}) {
  if (kind === 'step') return null
  const { name } = application.company
  // Once the application is finished the answers are called final. Before that, the line about
  // everything being saved is left out while coming is set, because it would promise too much.
  const review = application.finished
    ? `Every part is done and your answers are final. Send your application to ${name}.`
    : `${coming ? '' : "Everything you've answered is saved. "}Check each part is done, then send it to ${name}.`
  // The job's own intro replaces the standard one. Its line breaks survive through
  // whitespace-pre-line.
  const form =
    application.formIntro ||
    'A few things about you. Your answers save as you type, so you can stop and come back any time.'
  return <p className={`${LEAD} mt-3 whitespace-pre-line`}>{kind === 'form' ? form : review}</p>
}
