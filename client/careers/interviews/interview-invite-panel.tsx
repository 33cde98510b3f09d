import { ExternalLink } from 'lucide-react'
import type { CandidateApplication } from '../../../model/careers/candidate'
import { upperFirst } from '../../../model/words'
import { PRIMARY, SECTION } from '../frame/controls'
import { formatDhakaTime, timeUntil, useNow } from '../frame/site-times'

interface InterviewInvitePanelProps {
  interview: NonNullable<CandidateApplication['interview']>
  /** the service's clock */
  now(): number
}

export function InterviewInvitePanel({ interview: { at, atMs, link }, now }: InterviewInvitePanelProps) {
  useNow(30_000)
  return (
    <section className="mt-10 rounded-xl border border-line bg-card p-5 text-center">
      <h2 className={SECTION}>Your interview</h2>
      <p className="mt-3 font-medium text-lg">{at ? formatDhakaTime(at, true) : 'Time to be confirmed'}</p>
      <p className="text-muted text-sm">
        {at ? 'Dhaka time' : 'The team will confirm the time with you by email.'}
      </p>
      {atMs > 0 && <p className="mt-2 font-medium text-base">{upperFirst(timeUntil(atMs - now()))}</p>}
      <a href={link} target="_blank" rel="noreferrer" className={`${PRIMARY} mt-5`}>
        Join the interview
        <ExternalLink aria-hidden="true" />
      </a>
      <p className="mt-3 text-muted text-sm">
        Opens {hostOf(link)}. Join a few minutes early, from a quiet place.
      </p>
    </section>
  )
}

const hostOf = (link: string) => (URL.canParse(link) ? new URL(link).host.replace(/^www\./, '') : link)
