/*
 * Shows the interview an application carries itself, with its link, and takes the applicant's wish
 * for another time. The panel copes with a time that isn't set yet by changing its wording.
 * `OtherTime` sends the wish and puts the returned application into `own`, whose new `wish` is
 * then quoted back.
 */
import { ExternalLink } from 'lucide-react'
import { useState } from 'react'
import type { CandidateApplication } from '../../../model/careers/candidate'
import { upperFirst } from '../../../model/words'
import type { OwnApplication } from '../apply/use-application'
import { candApi, siteErrorText } from '../cand-api'
import { PRIMARY, QUIET, SECTION } from '../frame/controls'
import { formatDhakaTime, timeUntil, useNow } from '../frame/site-times'
import { OtherTimes } from './other-times'

interface InterviewInvitePanelProps {
  interview: NonNullable<CandidateApplication['interview']>
  own: OwnApplication
}

export function InterviewInvitePanel({ interview, own }: InterviewInvitePanelProps) {
  const { at, atMs, link } = interview
  // Called for its 30 second beat alone; the countdown below takes its time from `own.now()`.
  useNow(30_000)
  // Two fields steer the time: `at` chooses between the date and "Time to be confirmed", while the
  // countdown needs `atMs` above 0. Without that guard, a zero would be counted from 1970.
  return (
    <section className="mt-10 rounded-xl border border-line bg-card p-5 text-center">
      <h2 className={SECTION}>Your interview</h2>
      <p className="mt-3 font-medium text-lg">{at ? formatDhakaTime(at, true) : 'Time to be confirmed'}</p>
      <p className="text-muted text-sm">
        {at ? 'Dhaka time' : 'The team will confirm the time with you by email.'}
      </p>
      {atMs > 0 && <p className="mt-2 font-medium text-base">{upperFirst(timeUntil(atMs - own.now()))}</p>}
      <a href={link} target="_blank" rel="noreferrer" className={`${PRIMARY} mt-5`}>
        Join the interview
        <ExternalLink aria-hidden="true" />
      </a>
      <p className="mt-3 text-muted text-sm">
        Opens {hostOf(link)}. Join a few minutes early, from a quiet place.
      </p>
      <OtherTime interview={interview} own={own} />
    </section>
  )
}

/**
 * Asking stays possible after a wish was sent, so the earlier one can be quoted above the button
 * while a new one is written.
 */
function OtherTime({ interview: { at, wish }, own }: InterviewInvitePanelProps) {
  const [isAsking, setAsking] = useState(false)
  const [isBusy, setBusy] = useState(false)
  const [error, setError] = useState('')
  // The form closes only once the wish is stored. On failure it stays open with its text and the
  // error appears below; either way the busy flag is lifted at the end.
  const send = async (next: string) => {
    setBusy(true)
    setError('')
    try {
      own.replace(await candApi.wishOtherTime(own.application.id, next))
      setAsking(false)
    } catch (failure) {
      setError(siteErrorText(failure))
    }
    setBusy(false)
  }
  return (
    <>
      {wish && <p className="mt-3 text-muted text-sm">You asked: “{wish}”. We'll send a new time.</p>}
      <button
        type="button"
        className={`${QUIET} mt-2`}
        aria-expanded={isAsking}
        onClick={() => setAsking(!isAsking)}
      >
        {at ? 'Ask for another time' : 'Say which times suit you'}
      </button>
      {isAsking && (
        <div className="mt-2 text-left">
          <OtherTimes isBusy={isBusy} onSend={send} />
        </div>
      )}
      {error && (
        <p role="alert" className="mt-2 text-bad text-sm">
          {error}
        </p>
      )}
    </>
  )
}

const hostOf = (link: string) => (URL.canParse(link) ? new URL(link).host.replace(/^www\./, '') : link)
