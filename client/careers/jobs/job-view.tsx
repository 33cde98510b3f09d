/*
 * Draws a job for reading, with its facts, description and must-haves, and offers Apply in two
 * places: a card beside the text and a bar. Both end in ApplyButton, which gets busy and onApply
 * passed down from JobView unchanged. Without onApply the button is a plain link that puts PRESSED
 * in the address, and the job page picks that up once its script runs. Nothing in here keeps state
 * of its own, so the same props give the same page wherever it is drawn.
 */
import { ArrowLeft, ArrowRight, Banknote, Briefcase, CalendarClock, Check, MapPin } from 'lucide-react'
import type { ReactNode } from 'react'
import type { PublicJob } from '../../../model/careers/public-job'
import { shortDate } from '../../../model/dates'
import { workTypeLabel } from '../../../model/hiring/job'
import { pluralWord } from '../../../model/words'
import { RichText } from '../../ui/rich/rich-text'
import { ActionBar } from '../frame/action-bar'
import { DISPLAY, PRIMARY, SECTION } from '../frame/controls'
import { InfoChip } from '../frame/info-chip'
import { SiteFrame } from '../frame/site-frame'
import { linkTo } from '../frame/site-path'
import { ClosedNote } from './closed-note'
import { HowApplyingWorks, onlineSteps } from './how-applying-works'

/** What the address ends with then. */
export const PRESSED = '#apply'

/**
 * Only the page is required, so a job can be drawn with no script behind it.
 */
interface JobViewProps {
  page: PublicJob
  /** leaves out how applying works */
  isShort?: boolean
  /** nothing can be pressed for a moment */
  busy?: boolean
  /** nothing while the script is still on its way */
  onApply?: () => void
}

/** A job as everybody reads it. The service draws it as well, so that it's there before anything else has come. */
export function JobView({ page, isShort = false, ...applying }: JobViewProps) {
  // When open is false, the closed note comes in and both places to apply go out together, so no
  // button is left for a job that takes no applications. The description and must-haves stay.
  const { job, company, accent, careersSlug, open, mustHaves } = page
  // Below lg the aside is hidden, so there the bar at the end is what carries Apply. Its note with
  // the title and minutes is dropped below sm, where the button still names the minutes.
  return (
    <SiteFrame company={company} accent={accent} size="read">
      <div className="grid gap-x-10 pt-4 lg:grid-cols-[minmax(0,720px)_320px] lg:pt-8">
        <article className="ap-enter min-w-0">
          {page.hasCareersPage && (
            <a
              {...linkTo(`/careers/${careersSlug}`)}
              className="-ml-1 mb-5 inline-flex min-h-11 items-center gap-1.5 text-muted hover:text-foreground"
            >
              <ArrowLeft className="size-4" aria-hidden="true" />
              All jobs at {company.name}
            </a>
          )}
          <h1 className={`${DISPLAY} sm:text-[3.5rem]`}>{job.title}</h1>
          <p className="mt-5 flex flex-wrap gap-2">
            {job.location && <InfoChip icon={MapPin}>{job.location}</InfoChip>}
            <InfoChip icon={Briefcase}>{workTypeLabel(job.workType)}</InfoChip>
            {job.salary && <InfoChip icon={Banknote}>{job.salary}</InfoChip>}
            {job.closesOn && <InfoChip icon={CalendarClock}>Closes {shortDate(job.closesOn)}</InfoChip>}
          </p>
          {!open && <ClosedNote />}
          <RichText doc={job.aboutDoc} className="ap-read mt-8" />
          {mustHaves.length > 0 && <MustHaves list={mustHaves} />}
          {!isShort && <HowApplyingWorks page={page} />}
        </article>
        {open && (
          <aside aria-label={`Apply for ${job.title}`} className="max-lg:hidden">
            <ApplyCard page={page} {...applying} />
          </aside>
        )}
      </div>
      {open && (
        <ActionBar
          wide
          note={
            <div className="max-sm:hidden">
              <p className="truncate font-semibold">{job.title}</p>
              <p className="text-compact text-muted">Takes about {job.minutes} minutes</p>
            </div>
          }
        >
          <ApplyButton {...applying}>Apply · about {job.minutes} min</ApplyButton>
        </ActionBar>
      )}
    </SiteFrame>
  )
}

/**
 * Each text is also its key, so the entries have to differ from one another. JobView leaves the
 * section out for an empty list, so the heading doesn't stand alone.
 */
const MustHaves = ({ list }: { list: string[] }) => (
  <section className="mt-12">
    <h2 className={SECTION}>You'll need</h2>
    <ul className="mt-4 space-y-2.5 text-base">
      {list.map(one => (
        <li key={one} className="flex gap-3">
          <Check className="mt-1 size-4 shrink-0 text-violet-ink" aria-hidden="true" />
          {one}
        </li>
      ))}
    </ul>
  </section>
)

/**
 * Takes everything besides the page as one bundle and spreads it on the button, so it behaves just
 * like the one in the bar.
 */
function ApplyCard({ page, ...applying }: Omit<JobViewProps, 'isShort'>) {
  // Counted by the same function as in the section on how applying works, so the two numbers
  // agree. A process of one call alone gives 1, for the form.
  const steps = onlineSteps(page)
  return (
    <div className="sticky top-8 rounded-xl border border-line bg-card p-6 shadow-raised">
      <p className="font-semibold text-lg">Apply in about {page.job.minutes} minutes</p>
      <p className="mt-2 text-muted leading-relaxed">
        {steps} short {pluralWord(steps, 'step')} online. Your answers save as you go, so you can stop and
        carry on later.
      </p>
      <ApplyButton {...applying} className="mt-5 w-full">
        Apply now
        <ArrowRight className="ap-arrow" aria-hidden="true" />
      </ApplyButton>
    </div>
  )
}

/**
 * Taken from JobViewProps so that the types stay in step. A missing onApply makes it a link, and a
 * missing busy leaves the button free to press.
 */
interface ApplyButtonProps extends Pick<JobViewProps, 'busy' | 'onApply'> {
  /**
   * Comes after the shared look, for the width and spacing of the place it stands in.
   */
  className?: string
  children: ReactNode
}

/** Pressed before the script has come, it leaves its mark in the address, and the page goes on from there. */
const ApplyButton = ({ busy, onApply, className = '', children }: ApplyButtonProps) =>
  onApply ? (
    <button type="button" className={`${PRIMARY} ${className}`} disabled={busy} onClick={onApply}>
      {children}
    </button>
  ) : (
    <a href={PRESSED} className={`${PRIMARY} ${className}`}>
      {children}
    </a>
  )
