/*
 * Shows how a sent application stands: a heading with a status badge, then the joining card or the
 * list of coming steps where the status calls for them, then interviews and the foot. All of it is
 * derived on render from `own.application`; the page keeps no state of its own. The wording of the
 * heading comes from fixed tables, while the list of steps is worked out from the status, the
 * interview, the calls and the application's steps.
 */
import { ArrowRight, Circle, CircleCheck } from 'lucide-react'
import type { ComponentProps } from 'react'
import type { CandidateApplication } from '../../../../model/careers/candidate'
import { isUndecided } from '../../../../model/hiring/application'
import { Badge } from '../../../ui/badge'
import { CheckCircle } from '../../../ui/check-circle'
import { PagePreview } from '../../../ui/page-preview'
import { DISPLAY, LEAD, PRIMARY, SECTION } from '../../frame/controls'
import { APPLICATION_STATUS } from '../../frame/looks'
import { SiteFrame } from '../../frame/site-frame'
import { linkTo } from '../../frame/site-path'
import { formatDhakaTime } from '../../frame/site-times'
import { Interviews } from '../../interviews/interviews'
import { JoiningCard } from '../../joining/joining-card'
import type { OwnApplication } from '../use-application'
import { StatusFoot } from './status-foot'

/**
 * Two props have their types taken from `JoiningCard`, so they follow the card when it changes;
 * the page just passes them through.
 */
interface StatusPageProps extends Pick<ComponentProps<typeof JoiningCard>, 'onOpenApp' | 'opening'> {
  own: OwnApplication
}

/** How an application stands once it is sent. */
export function ApplicationStatusPage({ own, ...app }: StatusPageProps) {
  const { application } = own
  const { status, company, accent, job, formerJob } = application
  // A former job takes precedence over the status for title and text, and its missing `hasPicture`
  // brings up the circle instead of the picture. The badge still goes by `status`.
  const { title, text, hasPicture } = formerJob ? HAD_IT : STANDS[status]
  const { label, tone } = APPLICATION_STATUS[status]
  return (
    <SiteFrame company={company} accent={accent}>
      <div className="ap-enter flex flex-col items-center pt-6 text-center">
        {hasPicture ? (
          <PagePreview id="h-cands" className="max-w-[220px]" />
        ) : (
          <CheckCircle checked={false} outline size={52} tone="good" />
        )}
        <h1 className={`${DISPLAY} mt-4`}>{title}</h1>
        <p className="mt-3 text-muted text-reading">
          {job.title} · {company.name}
        </p>
        <p className="mt-3">
          <Badge tone={tone}>{label}</Badge>
        </p>
        <p className={`${LEAD} mt-4`}>{text.replace('{company}', company.name)}</p>
        {formerJob && (
          <a {...linkTo(formerJob)} className={`${PRIMARY} mt-6`}>
            See the job
            <ArrowRight aria-hidden="true" className="ap-arrow" />
          </a>
        )}
      </div>
      {status === 'approved' && <JoiningCard application={application} {...app} />}
      {isUndecided(status) && <WhatHappensNext application={application} />}
      <Interviews own={own} />
      <StatusFoot own={own} />
    </SiteFrame>
  )
}

interface Stand {
  title: string
  text: string
  hasPicture?: boolean
}

const HAD_IT: Stand = {
  title: 'You had this job until you left',
  text: 'You can apply for it again while it is open.',
}

/**
 * Keyed by every status, so a new one won't compile until it has its wording here. `{company}` is
 * replaced when the text is drawn.
 */
const STANDS: Record<CandidateApplication['status'], Stand> = {
  started: { title: 'Your application', text: '' },
  submitted: {
    title: 'Application sent',
    text: "We've emailed you a copy. You'll hear from us after the review.",
    hasPicture: true,
  },
  in_review: {
    title: 'Being reviewed',
    text: 'Our team is looking at your application.',
    hasPicture: true,
  },
  approved: {
    title: "You've got the job",
    text: 'Congratulations, and welcome to {company}.',
    hasPicture: true,
  },
  rejected: {
    title: 'Not selected this time',
    text: "Thank you for applying. You're welcome to apply for other jobs.",
  },
  withdrawn: { title: 'Application withdrawn', text: 'You can apply for other jobs any time.' },
}

function WhatHappensNext({ application }: { application: CandidateApplication }) {
  // Reached steps get a tick that is read out as "Done"; the others get a circle hidden from
  // screen readers. The connecting line is hidden on the last item, where it would lead nowhere.
  return (
    <section className="mt-12">
      <h2 className={SECTION}>What happens next</h2>
      <ol className="mt-5">
        {nextSteps(application).map(({ title, text, isReached }) => (
          <li key={title} className="group relative flex gap-4 pb-6">
            <span
              aria-hidden="true"
              className="absolute top-6 bottom-0 left-[11px] w-px bg-line-strong group-last:hidden"
            />
            {isReached ? (
              <CircleCheck className="size-6 shrink-0 text-good" aria-label="Done" />
            ) : (
              <Circle className="size-6 shrink-0 text-faint" aria-hidden="true" />
            )}
            <span>
              <span className="block font-medium text-base">{title}</span>
              <span className="block text-muted text-sm">{text}</span>
            </span>
          </li>
        ))}
      </ol>
    </section>
  )
}

/**
 * An interview on the application takes the place of all the call steps. Without one, each call
 * step gets its own entry, matched to its call by title alone, so the step's `t` and the call's
 * title have to be the same text for the entry to show as reached.
 */
function nextSteps({ status, company, interview, steps, calls }: CandidateApplication) {
  // Stays empty until the interview has a time, which selects the plain invitation text below.
  const time = interview?.at && formatDhakaTime(interview.at, true)
  // An empty array from `flatMap` drops a cancelled call, while a string is kept whole. A
  // cancelled `Call` and a booked `Chat` give a set with just `Chat`, which is enough to mark the
  // review as reached; with both cancelled, that takes `in_review` or an interview.
  const booked = new Set(calls.flatMap(({ title, status }) => (status === 'cancelled' ? [] : title)))
  return [
    { title: 'Application sent', text: 'A copy is in your email.', isReached: true },
    {
      title: 'Review',
      text: `${company.name}'s team reads your answers.`,
      isReached: status === 'in_review' || interview !== undefined || booked.size > 0,
    },
    ...(interview
      ? [
          {
            title: 'Interview',
            text: time ? `${time} (Dhaka time). Details below.` : "You're invited. Details below.",
            isReached: true,
          },
        ]
      : steps
          .filter(({ kind }) => kind === 'call')
          .map(({ t }) => ({
            title: t,
            text: booked.has(t)
              ? "You're invited. Details below."
              : "If you're shortlisted, we'll invite you here and by email.",
            isReached: booked.has(t),
          }))),
  ]
}
