/*
 * Draws a miniature phone with the first screen a link opens on, and below it the sequence of
 * screens that follow. Whether `details` is hidden decides between the job page and the sign-in
 * screen, and also whether the sequence starts with the job page. One list of part names feeds
 * both the short explanation in the phone and the path under it. Nothing here can be operated; the
 * phone is exposed as a single labelled image.
 */
import { ArrowRight, Clock, MapPin } from 'lucide-react'
import { formMinutes } from '../../../../model/hiring/form-minutes'
import type { Job } from '../../../../model/hiring/job'
import type { LinkPart } from '../../../../model/hiring/link'
import { isCallStep, stepMinutes } from '../../../../model/hiring/steps'
import { sumOf } from '../../../../model/numbers'
import { useAuth } from '../../../core/auth'
import { mergeClasses } from '../../../ui/merge-classes'

interface LinkOpensPreviewProps {
  job: Job
  hide: LinkPart[]
}

/** The first screen behind a link, on a small phone, and those that follow. */
export function LinkOpensPreview({ job, hide }: LinkOpensPreviewProps) {
  // `||` also replaces an empty name, so the logo tile has a letter to show.
  const company = useAuth()?.boot.company.name || 'Your company'
  // Without the job page, sign-in becomes the first screen.
  const opensOnSignIn = hide.includes('details')
  // Call steps are left out here, although the badges in `LinkOpensOptions` include them; both
  // lists skip other steps that have no blocks.
  const tests = job.steps.filter(step => !isCallStep(step) && step.blocks.length > 0)
  // Untitled steps read "Step", so names can repeat. That is why the lists below use the position
  // as key.
  const parts = ['Your details', ...tests.map(({ t }) => t || 'Step')]
  // Both screens take the same `job` prop, so one variable can stand for either. The wrapper
  // around it is keyed by the joined `hide` list, which remounts it on a change and plays the fade
  // again.
  const Screen = opensOnSignIn ? SignInScreen : JobScreen
  return (
    <div className="grid w-[212px] gap-3 justify-self-center">
      <div
        role="img"
        aria-label={`Preview: the link opens on ${opensOnSignIn ? 'sign-in' : 'the job page'}`}
        className="overflow-clip rounded-[28px] border-[#17171c] border-[7px] bg-background dark:border-[#3a3a44]"
      >
        <div
          key={hide.join()}
          className="grid h-[340px] content-start gap-3 overflow-clip px-3 pt-4 text-[9px] leading-snug motion-safe:animate-[fade-in_0.2s]"
        >
          <p className="flex items-center gap-1.5 font-medium">
            <span className="grid size-4 shrink-0 place-items-center rounded-sm bg-violet font-semibold text-[8px] text-on-violet">
              {company[0]?.toUpperCase()}
            </span>
            <span className="truncate">{company}</span>
          </p>
          <Screen job={job} />
          {!hide.includes('how') && <HowItWorks parts={parts} />}
        </div>
      </div>
      <Path screens={[...(opensOnSignIn ? [] : ['Job page']), 'Sign in', ...parts, 'Send']} />
    </div>
  )
}

/**
 * The grey bars take the place of the description text. `Facts` gets no minutes here, so the clock
 * is left out.
 */
const JobScreen = ({ job }: { job: Job }) => (
  <>
    <div className="grid gap-1">
      <p className="line-clamp-2 font-semibold text-sm leading-tight">{job.title || 'Job title'}</p>
      <Facts job={job} />
    </div>
    <div className="grid gap-1.5">
      {['w-2/5 bg-line-strong', 'w-full', 'w-11/12', 'w-full', 'w-4/5', 'w-3/5'].map((look, at) => (
        <span key={at} className={mergeClasses('h-1.5 rounded-full bg-line', look)} />
      ))}
    </div>
    <MainButton>Apply now</MainButton>
  </>
)

/**
 * The time adds the form's minutes, worked out from its number of entries, to `stepMinutes` of
 * every step. That sum runs over `job.steps` and not the filtered `tests`, so `stepMinutes`
 * decides what a call or an empty step adds. The controls are drawn with plain paragraphs and
 * spans, which keeps them out of the tab order.
 */
const SignInScreen = ({ job }: { job: Job }) => (
  <>
    <div className="grid gap-0.5">
      <p className="text-muted">Applying for</p>
      <p className="line-clamp-2 font-semibold text-xs leading-tight">{job.title || 'Job title'}</p>
      <Facts job={job} minutes={formMinutes(job.form.length) + sumOf(job.steps, stepMinutes)} />
    </div>
    <div className="grid gap-1.5 rounded-md border border-line p-2">
      <p className="font-semibold">Apply with your email</p>
      <p className="flex items-center gap-1 text-muted">
        <span className="size-2 rounded-[2px] border border-line-strong" />I am 18 or older
      </p>
      <p className="rounded-sm border border-line-strong py-1 text-center font-medium">
        Continue with Google
      </p>
      <span className="h-5 rounded-sm border border-line-strong" />
      <MainButton>Email me a code</MainButton>
    </div>
  </>
)

const MainButton = ({ children }: { children: string }) => (
  <p className="rounded-sm bg-violet py-1 text-center font-medium text-on-violet">{children}</p>
)

/**
 * `Partial` makes the lookup possibly undefined, so a work type not listed here drops out of the
 * line in `Facts`.
 */
const HOURS: Partial<Record<string, string>> = { 'full-time': 'Full time', 'part-time': 'Part time' }

/**
 * Location and hours are joined when present: "Dhaka" with `full-time` gives "Dhaka · Full time".
 * With neither, the pin goes too.
 */
function Facts({ job: { location, workType }, minutes }: { job: Job; minutes?: number }) {
  const place = [location, HOURS[workType]].filter(Boolean).join(' · ')
  return (
    <p className="flex flex-wrap gap-x-2 text-muted [&_svg]:size-2.5 [&_svg]:shrink-0 [&>span]:flex [&>span]:items-center [&>span]:gap-0.5">
      {place && (
        <span>
          <MapPin />
          {place}
        </span>
      )}
      {minutes && (
        <span>
          <Clock />
          About {minutes} min
        </span>
      )}
    </p>
  )
}

/**
 * Takes the first three names to fit the small screen. "Your details" comes first, which leaves
 * room for two steps; the full list is in `Path`.
 */
const HowItWorks = ({ parts }: { parts: string[] }) => (
  <div className="grid gap-1">
    <p className="font-semibold">How applying works</p>
    {parts.slice(0, 3).map((part, at) => (
      <p key={at} className="flex gap-1.5">
        <span className="num text-muted">{at + 1}</span>
        <span className="truncate">{part}</span>
      </p>
    ))}
  </div>
)

/**
 * Position 0 is falsy, which gives the first screen the highlighted look and no arrow before it.
 * With `details` hidden, that is "Sign in".
 */
const Path = ({ screens }: { screens: string[] }) => (
  <ol aria-label="What follows" className="flex flex-wrap items-center gap-1 text-xs">
    {screens.map((screen, at) => (
      <li key={at} className="flex min-w-0 items-center gap-1">
        {at > 0 && <ArrowRight aria-hidden="true" className="size-3 shrink-0 text-faint" />}
        <span
          className={mergeClasses(
            'truncate rounded-sm px-1.5 py-0.5',
            at ? 'bg-surface text-muted' : 'bg-violet-soft font-medium text-violet-ink',
          )}
        >
          {screen}
        </span>
      </li>
    ))}
  </ol>
)
