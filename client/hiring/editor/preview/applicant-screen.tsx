/*
 * Draws one screen of the application flow as a look-alike: the job page, the sign-in, the form, a
 * step or the closing notice. The caller passes the job, the screen list built from it and a
 * position; the position becomes an id, and the id picks the component. Nothing here keeps state
 * or submits an application: the fields are painted boxes, and the main button just calls the
 * caller's onNext. A new position therefore has to come back in through the props before another
 * screen shows.
 */
import { Check, Mail, MapPin, Phone } from 'lucide-react'
import type { ReactNode } from 'react'
import { DEFAULT_TRIES, type Job, WORK_TYPES } from '../../../../model/hiring/job'
import {
  type CallMode,
  type CallStep,
  isCallStep,
  stepMinutes,
  type TestStep,
} from '../../../../model/hiring/steps'
import { formatTakaGrouped } from '../../../../model/money-text'
import { sumOf } from '../../../../model/numbers'
import { useAuth } from '../../../core/auth'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { mergeClasses } from '../../../ui/merge-classes'
import { RichText } from '../../../ui/rich/rich-text'
import { MockField } from './mock-field'
import { QuestionPreview } from './question-preview'
import type { ApplicantScreens } from './screens'
import { StepBlockPreview } from './step-block-preview'

interface ScreenProps {
  job: Job
  /**
   * Has to be built from the same job, because the step ids in it are looked up in job.steps.
   */
  screens: ApplicantScreens
  /**
   * Index into screens. An index outside the list, such as the -1 of a failed findIndex, finds no
   * id and draws nothing.
   */
  at: number
  /** a computer's screen holds it */
  isWide?: boolean
  /**
   * Left out where the preview stands still, as beside the form editor; the main button then does
   * nothing when pressed.
   */
  onNext?(): void
}

/** One screen as an applicant sees it; its button only leads to the next. */
export function ApplicantScreen(props: ScreenProps) {
  const { job, screens, at } = props
  // Goes by id rather than by position, since the number of steps between the form and the end
  // varies from job to job.
  const id = screens[at]?.id
  if (id === 'job') return <JobScreen {...props} />
  if (id === 'signin') return <SignInScreen {...props} />
  if (id === 'form') return <FormScreen {...props} />
  if (id === 'done') return <SentScreen />
  // The four fixed ids are dealt with above, so what is left is a step's own id. A step that isn't
  // in the job draws nothing instead of throwing.
  const step = job.steps.find(one => one.id === id)
  if (!step) return null
  return isCallStep(step) ? <CallScreen {...props} step={step} /> : <TestScreen {...props} step={step} />
}

/**
 * The steps are numbered from 2 in the list, because the short form takes row 1: the step at index
 * 0 is row 2.
 */
function JobScreen({ job, isWide, onNext }: ScreenProps) {
  // The name comes from the signed-in user's company, not from the job. Without a session or a
  // name, "Your company" shows.
  const company = useAuth()?.boot.company.name
  const { title, location, workType, aboutDoc, about, steps } = job
  // An empty text means that there is no pay to show, and the badge is left out.
  const pay = payText(job)
  return (
    <div className={mergeClasses('grid gap-5', isWide && 'pt-6')}>
      <div>
        <p className="text-muted text-sm">{company || 'Your company'}</p>
        <h2 className="mt-1 font-semibold text-2xl tracking-[-0.02em]">{title || 'Job title'}</h2>
        <p className="mt-3 flex flex-wrap gap-2">
          {location && (
            <Badge>
              <MapPin aria-hidden="true" />
              {[location, WORK_TYPES[workType as keyof typeof WORK_TYPES]].filter(Boolean).join(' · ')}
            </Badge>
          )}
          {pay && <Badge>{pay}</Badge>}
        </p>
      </div>
      {aboutDoc || about ? (
        <RichText doc={aboutDoc} text={about} />
      ) : (
        <p className="text-faint text-sm">What the job is, a typical day and what you offer show here.</p>
      )}
      <div className="rounded-lg border border-line p-4 text-sm">
        <p className="mb-3 font-medium">
          How to apply · about {sumOf(steps, stepMinutes) + FORM_MINUTES} minutes
        </p>
        <ol className="grid gap-2">
          <HowRow number={1} name="A short form" />
          {steps.map((step, index) => (
            <HowRow key={step.id} number={index + 2} name={step.t} time={timeText(step)} />
          ))}
        </ol>
      </div>
      <div className="grid gap-2 text-center text-compact text-muted">
        <MainButton onClick={onNext}>Apply</MainButton>
        Save and come back any time. No password needed.
      </div>
    </div>
  )
}

/**
 * Added to the sum of the steps' minutes. Steps that stepMinutes puts at 20 and 30 give "about 53
 * minutes"; a job without steps gives 3.
 */
const FORM_MINUTES = 3
/**
 * Stands in for a call without its own length, both in the job page's list and on the call's
 * screen, so the two name the same time.
 */
const CALL_MINUTES = 30

/**
 * The time is optional: the short form passes none, and its row then ends after the name.
 */
const HowRow = ({ number, name, time }: { number: number; name: string; time?: string }) => (
  <li className="flex gap-3">
    <span className="num text-muted">{number}</span>
    <span className="min-w-0 grow">{name}</span>
    {time && <span className="text-right text-compact text-muted">{time}</span>}
  </li>
)

/**
 * Words for the right-hand side of a step's row. Calls are told apart first, as they are booked
 * for later and not timed.
 */
function timeText(step: Job['steps'][number]) {
  if (isCallStep(step)) return `${step.minutes ?? CALL_MINUTES} min call, booked later`
  // A time limit set on the step is given as exact: 20 becomes "20 min, timed". With none, or 0,
  // the estimate from stepMinutes follows a "~".
  return step.minutes ? `${step.minutes} min, timed` : `~${stepMinutes(step)} min`
}

/**
 * Yields one amount or a range, such as a minimum alone when no maximum is set.
 */
function payText({ salaryShow, salaryMin, salaryMax }: Job) {
  // The loose comparison catches both null and undefined, while a minimum of 0 still counts as
  // set. A maximum without a minimum shows nothing.
  if (!salaryShow || salaryMin == null) return ''
  // The first character of the second amount is cut off, so a leading currency sign stands once,
  // before the range. A maximum of 0 counts as none.
  const most = salaryMax ? `–${formatTakaGrouped(salaryMax).slice(1)}` : ''
  return `${formatTakaGrouped(salaryMin)}${most} a month`
}

/**
 * The upper choice is a plain paragraph that can't be pressed; the email button is what leads on.
 * The email field has no value, so its label shows faintly inside the box.
 */
const SignInScreen = ({ onNext }: ScreenProps) => (
  <div className="grid gap-4">
    <div>
      <h2 className="font-semibold text-xl">Let's get you started</h2>
      <p className="mt-1 text-muted text-sm">So you can save and come back.</p>
    </div>
    <p className="flex h-11 items-center justify-center gap-2 rounded-md border border-line-strong font-medium text-sm">
      <span aria-hidden="true" className="font-semibold">
        G
      </span>
      Continue with Google
    </p>
    <p className="flex items-center gap-3 text-compact text-muted before:h-px before:grow before:bg-line after:h-px after:grow after:bg-line">
      or
    </p>
    <MockField label="Email" />
    <MainButton onClick={onNext}>
      <Mail />
      Email me a code
    </MainButton>
  </div>
)

/**
 * Name and mobile come first for every job and hold sample values; the job's own questions follow
 * in their saved order.
 */
const FormScreen = ({ job, screens, at, onNext }: ScreenProps) => (
  <div className="grid gap-4">
    <PreviewProgress screens={screens} at={at} />
    <h2 className="font-semibold text-xl">About you</h2>
    <MockField label="Name" value="Nusrat Jahan" />
    <MockField label="Mobile" value="01712-345678" />
    {job.form.map(question => (
      <QuestionPreview key={question.id} question={question} />
    ))}
    <MainButton onClick={onNext}>Save and continue</MainButton>
  </div>
)

/**
 * Takes no props and has no button, as this is where the path ends.
 */
const SentScreen = () => (
  <div className="grid justify-items-center gap-3 pt-16 text-center">
    <span className="grid size-14 place-items-center rounded-full bg-good-soft text-good">
      <Check aria-hidden="true" className="size-7" />
    </span>
    <h2 className="font-semibold text-xl">Application sent</h2>
    <p className="text-muted text-sm">We'll email you when it's been reviewed, usually within a week.</p>
  </div>
)

/**
 * Keyed by CallMode, so the type checker asks for a phrase as soon as a mode is added. The phrases
 * must fit after "A 30-minute".
 */
const MEETINGS: Record<CallMode, string> = {
  'in-person': 'meeting in person',
  phone: 'phone call',
  video: 'video call',
}

/**
 * Has no main button, so onNext isn't used: the call is arranged later and there is nothing to
 * hand in here. A phone step of 15 minutes reads "A 15-minute phone call with the team"; a step
 * without a mode is taken as a video call.
 */
const CallScreen = ({ step, screens, at }: ScreenProps & { step: CallStep }) => (
  <div className="grid gap-4">
    <PreviewProgress screens={screens} at={at} />
    <Phone aria-hidden="true" className="size-6 text-violet" />
    <h2 className="font-semibold text-xl">{step.t}</h2>
    <p className="text-muted text-sm">
      A {step.minutes ?? CALL_MINUTES}-minute {MEETINGS[step.mode ?? 'video']} with the team. If you're
      shortlisted, we'll email you a time to confirm.
    </p>
  </div>
)

/**
 * Blocks are numbered from 1 within the step. The number of tries is looked for on the block, then
 * in the job's settings, then in the shared default. A step without blocks shows a note and no
 * button.
 */
function TestScreen({ job, step, screens, at, onNext }: ScreenProps & { step: TestStep }) {
  const { t, minutes, blocks } = step
  // The closing screen takes the last index, so the last step sits at length - 2. With two steps
  // there are 6 screens: index 4 offers "Send my application", index 3 "Next".
  const isLast = at >= screens.length - 2
  return (
    <div className="grid gap-5">
      <PreviewProgress screens={screens} at={at} />
      <div className="flex items-start gap-3">
        <h2 className="min-w-0 grow font-semibold text-xl">{t}</h2>
        {minutes && (
          <Badge tone="violet">
            <span className="num">{minutes}:00</span>
          </Badge>
        )}
      </div>
      {!blocks.length && <p className="text-faint text-sm">This step has no blocks yet.</p>}
      {blocks.map((block, index) => (
        <StepBlockPreview
          key={block.id}
          block={block}
          number={index + 1}
          tries={block.attempts ?? job.settings.attempts ?? DEFAULT_TRIES}
        />
      ))}
      {blocks.length > 0 && (
        <MainButton onClick={onNext}>{isLast ? 'Send my application' : 'Next'}</MainButton>
      )}
    </div>
  )
}

/**
 * The handler may be undefined but has to be passed, so a screen can't forget it unnoticed.
 */
const MainButton = ({ onClick, children }: { onClick: (() => void) | undefined; children: ReactNode }) => (
  <Button className="w-full" onClick={onClick}>
    {children}
  </Button>
)

/** How far the applicant has come. */
const PreviewProgress = ({ screens, at }: Pick<ScreenProps, 'screens' | 'at'>) => (
  <p aria-hidden="true" className="flex gap-1">
    {screens.slice(2).map(({ id }, index) => (
      <span
        key={id}
        className={mergeClasses('h-1 grow rounded-full', index < at - 1 ? 'bg-violet' : 'bg-line-strong')}
      />
    ))}
  </p>
)
