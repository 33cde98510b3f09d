/*
 * Shows one call with its time, place and state, and lets the applicant answer while it is
 * scheduled. `InterviewCard` reads the clock once per draw and hands that moment down, so the
 * countdown and the Join button agree. An answer goes to the service, and what comes back replaces
 * the application in `own`, from which the card gets its new props. Cancelled and done calls keep
 * their details but lose countdown and buttons.
 */
import { MapPin, Phone, Video } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { CandidateCall } from '../../../model/careers/candidate'
import { downloadBlob } from '../../core/open-file'
import { Badge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import type { OwnApplication } from '../apply/use-application'
import { candApi, siteErrorText } from '../cand-api'
import { PRIMARY, QUIET, SECONDARY } from '../frame/controls'
import { RSVP_STATUS } from '../frame/looks'
import { formatDhakaTime, timeUntil, useNow } from '../frame/site-times'
import { OtherTimes } from './other-times'

interface InterviewCardProps {
  call: CandidateCall
  own: OwnApplication
}

const ICONS = { video: Video, phone: Phone, 'in-person': MapPin }

/** One live call: when and where it is, and whether the applicant comes. */
export function InterviewCard({ call, own }: InterviewCardProps) {
  const { title, startsAt, startsAtMs, minutes, status, mode, place, group } = call
  // `isOn` and `isOff` aren't opposites: a done call is neither, so it has no buttons but isn't
  // faded or struck through.
  const isOn = status === 'scheduled'
  // The result is dropped, as the time itself comes from `own.now()`. A scheduled call asks for a
  // one-second beat for its countdown and its Join window; the others make do with ten minutes.
  useNow(isOn ? 1000 : 600_000)
  const now = own.now()
  const Icon = ICONS[mode]
  const isOff = status === 'cancelled'
  return (
    <article className={mergeClasses('rounded-xl border border-line bg-card p-5', isOff && 'opacity-60')}>
      <header className="flex items-start gap-3">
        <Icon aria-hidden="true" className="mt-0.5 size-5 shrink-0 text-muted" />
        <div className="min-w-0">
          <h3 className="font-semibold text-base">{title}</h3>
          <p className={mergeClasses('text-sm', isOff && 'line-through')}>
            {formatDhakaTime(startsAt, true)} (Dhaka time) · {minutes} min
          </p>
        </div>
      </header>
      <p className="mt-3 flex flex-wrap items-center gap-2 text-muted text-sm">
        <CallBadge call={call} />
        {isOn && timeUntil(startsAtMs - now)}
        {group && <Badge>{group} group</Badge>}
      </p>
      {place && <p className="mt-3 text-sm">{place}</p>}
      {mode === 'phone' && !isOff && <p className="mt-3 text-sm">We'll call your mobile number.</p>}
      {isOn && <CallAnswers call={call} own={own} now={now} />}
    </article>
  )
}

/**
 * The state of the call outranks the answer, so a cancelled call that was accepted says
 * "Cancelled". The answer's own label is left for the remaining case.
 */
function CallBadge({ call: { status, rsvp } }: { call: CandidateCall }) {
  if (status === 'cancelled') return <Badge tone="bad">Cancelled</Badge>
  if (status === 'done') return <Badge>Done</Badge>
  return <Badge tone={RSVP_STATUS[rsvp].tone}>{RSVP_STATUS[rsvp].label}</Badge>
}

function CallAnswers({ call, own, now }: InterviewCardProps & { now: number }) {
  const { id, mode, link, rsvp, rescheduleNote } = call
  const [isAsking, setAsking] = useState(false)
  const [isBusy, setBusy] = useState(false)
  const [error, setError] = useState('')
  const hasLink = mode === 'video' && link !== ''

  // Sends an answer and takes over the application the service returns. The buttons for the
  // current `rsvp` then vanish, while the others stay, so an applicant can still change their
  // mind.
  const answer = async (next: 'yes' | 'no' | 'reschedule', note = '') => {
    setBusy(true)
    setError('')
    try {
      own.replace(await candApi.answerCall(id, next, note))
      // Closes the form on success only. After a failure it stays mounted, and the typed note with
      // it, ready to be sent again.
      setAsking(false)
    } catch (failure) {
      setError(siteErrorText(failure))
    }
    // Reached after success and failure alike, since the catch swallows the error.
    setBusy(false)
  }
  // Shares the error line with `answer` but not its busy flag, so fetching the calendar file
  // doesn't lock the answer buttons.
  const save = async () => {
    setError('')
    try {
      const { ics, filename } = await candApi.callFile(id)
      downloadBlob(filename, new Blob([ics], { type: 'text/calendar' }))
    } catch (failure) {
      setError(siteErrorText(failure))
    }
  }

  return (
    <div className="mt-4 grid gap-3">
      <div className="flex flex-wrap gap-2">
        {hasLink && <JoinButton call={call} now={now} />}
        {rsvp !== 'yes' && (
          <button
            type="button"
            className={hasLink ? SECONDARY : PRIMARY}
            disabled={isBusy}
            onClick={() => answer('yes')}
          >
            I'll be there
          </button>
        )}
        <button type="button" className={SECONDARY} onClick={save}>
          Add to calendar
        </button>
      </div>
      {hasLink && !isOpen(call, now) && <Note>Join opens 10 minutes before the start.</Note>}
      <div className="-ml-4 flex flex-wrap">
        {rsvp !== 'reschedule' && (
          <button
            type="button"
            className={QUIET}
            aria-expanded={isAsking}
            onClick={() => setAsking(!isAsking)}
          >
            Ask for another time
          </button>
        )}
        {rsvp !== 'no' && (
          <button type="button" className={QUIET} disabled={isBusy} onClick={() => answer('no')}>
            I can't come
          </button>
        )}
      </div>
      {isAsking && <OtherTimes isBusy={isBusy} onSend={note => answer('reschedule', note)} />}
      {rsvp === 'reschedule' && rescheduleNote && (
        <Note>You asked: “{rescheduleNote}”. We'll send a new time.</Note>
      )}
      {error && (
        <p role="alert" className="text-bad text-sm">
          {error}
        </p>
      )}
    </div>
  )
}

const Note = ({ children }: { children: ReactNode }) => <p className="text-muted text-sm">{children}</p>

/**
 * Both ends are included. A 30 minute call at 15:00 with `joinFromMs` at 14:50 is open from
 * 14:50:00 up to 15:30:00.
 */
const isOpen = ({ joinFromMs, startsAtMs, minutes }: CandidateCall, now: number) =>
  now >= joinFromMs && now <= startsAtMs + minutes * 60_000

/**
 * A link can't be disabled, so outside the window a disabled button with the same look takes its
 * place and the address stays out of the page.
 */
const JoinButton = ({ call, now }: { call: CandidateCall; now: number }) =>
  isOpen(call, now) ? (
    <a href={call.link} target="_blank" rel="noreferrer" className={PRIMARY}>
      Join
    </a>
  ) : (
    <button type="button" disabled className={PRIMARY}>
      Join
    </button>
  )
