/*
 * Draws the numbered list of what applying for a job takes: the form first, then the steps of the
 * job's process in their own order. The same process feeds the count in the sentence above the
 * list and the rows below it, but calls are left out of the count and kept in the rows. Notes
 * close the section, the last of them only when the page carries an AI policy.
 */
import {
  CalendarCheck,
  ListChecks,
  type LucideIcon,
  Mic,
  Save,
  Smartphone,
  Sparkles,
  Video,
} from 'lucide-react'
import type { ReactNode } from 'react'
import type { PublicJob } from '../../../model/careers/public-job'
import { plural, pluralWord } from '../../../model/words'
import { SECTION } from '../frame/controls'

type ProcessStep = PublicJob['job']['process'][number]

/** The form, and the steps that aren't a call with somebody. */
export const onlineSteps = ({ job }: PublicJob) =>
  1 + job.process.filter(({ kind }) => kind !== 'call').length

export function HowApplyingWorks({ page }: { page: PublicJob }) {
  const { process, minutes, formFields } = page.job
  // Can be less than the number of rows: with two question steps and one call it is 3, the form
  // and the two, while the list runs to 4.
  const steps = onlineSteps(page)
  return (
    <section className="mt-12">
      <h2 className={SECTION}>How applying works</h2>
      <p className="mt-2 text-base text-muted">
        {steps} short {pluralWord(steps, 'step')} online, about {minutes} minutes in all.
      </p>
      <ol className="mt-6 space-y-5">
        <Step
          number={1}
          title="Your details"
          line={formFields ? plural(formFields, 'short question') : 'A few short questions'}
          icon={ListChecks}
        />
        {process.map((step, index) => (
          <Step
            key={index}
            number={index + 2}
            title={step.t}
            line={stepMeta(step)}
            icon={stepIcon(step)}
            isCall={step.kind === 'call'}
          />
        ))}
      </ol>
      <ul className="mt-8 space-y-3 border-line border-t pt-6 text-muted text-reading">
        <Note icon={Save}>
          <b className="font-semibold text-foreground">Your answers save as you go.</b> Stop any time and
          carry on from where you left off.
        </Note>
        <Note icon={Smartphone}>Works on any phone.</Note>
        {page.aiPolicy && <Note icon={Sparkles}>{page.aiPolicy}</Note>}
      </ul>
    </section>
  )
}

/**
 * The kind is looked at first, so a call shows no length even if it has one. For other steps,
 * minutes of 0 or none mean untimed, and the number of questions is given instead.
 */
export function stepMeta({ kind, minutes, blocks }: ProcessStep) {
  if (kind === 'call') return "Live call, we'll invite you"
  return minutes ? `${minutes} min, timed` : plural(blocks, 'question')
}

/**
 * The first match wins: a step with both video and voice gets the camera, and one with neither
 * gets the same checklist as the form.
 */
export function stepIcon({ kind, types }: ProcessStep) {
  if (kind === 'call') return CalendarCheck
  if (types.includes('video')) return Video
  return types.includes('voice') ? Mic : ListChecks
}

interface StepProps {
  number: number
  title: string
  line: string
  icon: LucideIcon
  /**
   * Dashes the circle around the number, to set a call apart from the steps done online.
   */
  isCall?: boolean
}

const Step = ({ number, title, line, icon: Icon, isCall }: StepProps) => (
  <li className="flex gap-4">
    <span
      className={`num grid size-9 shrink-0 place-items-center rounded-full border border-line-strong font-semibold text-sm ${isCall ? 'border-dashed text-muted' : 'bg-card'}`}
    >
      {number}
    </span>
    <span className="min-w-0">
      <span className="block font-medium text-base">{title}</span>
      <span className="mt-0.5 flex items-center gap-1.5 text-muted">
        <Icon className="size-4 shrink-0" aria-hidden="true" />
        {line}
      </span>
    </span>
  </li>
)

const Note = ({ icon: Icon, children }: { icon: LucideIcon; children: ReactNode }) => (
  <li className="flex gap-3">
    <Icon className="mt-1 size-4 shrink-0" aria-hidden="true" />
    <span>{children}</span>
  </li>
)
