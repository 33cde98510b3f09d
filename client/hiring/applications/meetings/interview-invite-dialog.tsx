/*
 * Lets somebody write and send an interview invitation, or an update where there is an interview
 * already. `useInvite` holds what is typed and works out the rest on every render: the combined
 * time, the email and whether it can be sent. The sheet shows these and writes changes back, and
 * its footer gets the same object for the send button. After sending, the returned application
 * goes to `onChange` and the sheet closes; after a failure it stays open with everything typed.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { addDays, todayBd } from '../../../../model/dates'
import { shownName } from '../../../../model/hiring/application'
import { isMeetingLink, linkProblem } from '../../../../model/hiring/calls'
import { greetingName } from '../../../../model/names'
import { useAuth } from '../../../core/auth'
import { errorOrRetry } from '../../../core/error-texts'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { Field } from '../../../ui/form/field'
import { FormInput, FormTextArea } from '../../../ui/form/form-entries'
import { LinkButton } from '../../../ui/form/link-button'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { DateInput } from '../../../ui/inputs/date-input'
import { TimeInput } from '../../../ui/inputs/time-input'
import { Spinner } from '../../../ui/spinner'
import { useIdempotentSubmit } from '../../../ui/use-idempotent-submit'
import type { ReviewProps } from '../review-props'
import { interviewEmail, inviteTimeText, withNewFacts } from './interview-email'

interface InterviewInviteDialogProps extends ReviewProps {
  open: boolean
  onClose(): void
}

/** Invites one applicant to meet the team, apart from the job's steps, or tells them how it stands by now. */
export function InterviewInviteDialog({ review, open, onClose, onChange }: InterviewInviteDialogProps) {
  const invite = useInvite({ review, onChange }, onClose)
  const { row, job } = review
  const { link, setLink, day, setDay, time, setTime, at, isHalf, email, write, isOwn, isUpdate } = invite
  return (
    <PanelSheet
      wide
      open={open}
      onClose={onClose}
      title={isUpdate ? 'Update the interview' : 'Invite to an interview'}
      desc={`${shownName(row)} · ${job.title}. Optional: for more confidence, or to clear something up.`}
      footer={<SendBar {...invite} onClose={onClose} />}
    >
      <div className="grid gap-5 pt-5">
        <Field label="Meeting link" error={linkProblem(link)}>
          <FormInput
            type="url"
            value={link}
            placeholder="https://meet.google.com/abc-defg-hij or any link"
            onChange={setLink}
          />
        </Field>
        <div>
          <div className="grid gap-4 sm:grid-cols-2">
            <Field label="Day" optional>
              <DateInput value={day} min={todayBd()} max={addDays(todayBd(), 120)} onChange={setDay} />
            </Field>
            <Field label="Time, Dhaka" optional>
              <TimeInput value={time} onChange={setTime} />
            </Field>
          </div>
          <p className="mt-1.5 text-compact text-muted">
            {isHalf
              ? 'Pick both a day and a time, or leave both empty.'
              : inviteTimeText(at) ||
                (row.blind
                  ? 'Leave empty, and they write on their application page which times suit them.'
                  : 'Leave empty to agree a time by reply.')}{' '}
            {(day || time) && (
              <LinkButton
                onClick={() => {
                  // Both are emptied together, because clearing one alone would leave half a time,
                  // and that blocks sending.
                  setDay('')
                  setTime('')
                }}
              >
                Clear
              </LinkButton>
            )}
          </p>
        </div>
        <section className="grid gap-4 rounded-lg border border-line p-4">
          <p className="text-compact text-muted">
            To{' '}
            {row.blind
              ? 'the applicant (their email stays hidden during blind review)'
              : row.email || 'the applicant'}
          </p>
          <Field label="Subject">
            <FormInput
              value={email.subject}
              maxLength={160}
              onChange={subject => write({ ...email, subject })}
            />
          </Field>
          <Field
            label="Email"
            hint={row.blind && "{first name} is filled in when it's sent, so the review stays blind."}
          >
            <FormTextArea
              rows={12}
              maxLength={4000}
              value={email.body}
              onChange={body => write({ ...email, body })}
            />
          </Field>
          {isOwn && (
            <p className="text-compact">
              <LinkButton onClick={() => write(undefined)}>Use the suggested text</LinkButton>
            </p>
          )}
        </section>
        <p className="text-compact text-muted">
          Sending emails them with a Join button and adds an Interview step with the link{at && ' and time'}{' '}
          to their application page.{' '}
          {row.blind
            ? 'If they need another time, they ask for it there, and you are told without their name.'
            : 'Replies come to your email.'}{' '}
          Nothing changes until you send.
        </p>
      </div>
    </PanelSheet>
  )
}

/** The invitation while it's written: its text follows the link and the time until somebody writes their own. */
function useInvite({ review, onChange }: ReviewProps, onClose: () => void) {
  const { row, job, interview } = review
  const boot = useAuth()?.boot
  const company = boot?.company.name ?? ''
  const [link, setLink] = useState(interview?.link ?? '')
  // `at` is a text such as 2027-02-08T11:00, from which characters 0 to 10 give the day 2027-02-08
  // and 11 to 16 the time 11:00. An interview without a time gives two empty fields. These are
  // first values only: a `review` that changes later doesn't reset what is in the fields.
  const [day, setDay] = useState(interview?.at.slice(0, 10) ?? '')
  const [time, setTime] = useState(interview?.at.slice(11, 16) ?? '')
  // An edited email with the time and link it was written for, which `withNewFacts` needs to find
  // the old lines in it. Undefined means that the suggested text is in use.
  const [own, setOwn] = useState<{ subject: string; body: string; at: string; link: string }>()
  const { busy, run } = useIdempotentSubmit()
  // Empty unless both are picked: 2027-02-10 and 15:30 give 2027-02-10T15:30, while a day alone
  // gives nothing.
  const at = day && time && `${day}T${time}`
  // True if exactly one of the two is set. `at` is empty then too, so without this check a
  // half-picked time would be sent as no time at all.
  const isHalf = Boolean(day) !== Boolean(time)
  const isUpdate = interview !== undefined
  // During blind review the writer sees a placeholder where the name would stand. Otherwise a name
  // that yields no greeting falls back to "there".
  const first = row.blind ? '{first name}' : greetingName(row.name) || 'there'
  const me = boot?.me.name || company
  // Both kinds of text follow the fields, but differently: a suggestion is built anew, while in an
  // edited body only the time and link lines are exchanged, from those kept in `own` to the
  // present ones. The edited subject stays as it is.
  const email = own
    ? { subject: own.subject, body: withNewFacts(own.body, own, { at, link }) }
    : interviewEmail({ first, job: job.title, company, link, at, me, isUpdate, blind: row.blind })
  // Keeps the present time and link with the text, since the body that was just edited already
  // shows them. With older ones, the next change would look for lines that are no longer there.
  // Calling it without a text returns to the suggestion.
  const write = (text?: typeof email) => setOwn(text && { ...text, at, link })
  // Trimmed copies for the check and the request only. The fields go on showing `email` untrimmed,
  // so a space typed at the end doesn't vanish while writing.
  const { subject, body } = { subject: email.subject.trim(), body: email.body.trim() }

  const send = async () => {
    try {
      const next = await run(() =>
        rpc('hiring.interview.send', row.id, { link: link.trim(), at, subject, body }),
      )
      toast.success(
        isUpdate
          ? 'Update sent. Their portal shows the new details.'
          : "Interview invite sent. It's on their portal too.",
      )
      onChange(next)
      onClose()
    } catch (failure) {
      toast.error(errorOrRetry(failure))
    }
  }
  // Sending takes a proper meeting link, a whole time or none, a subject and at least 10
  // characters of body. The trimmed body is measured, so nine letters and three spaces count as
  // nine and aren't enough.
  return {
    ...{ link, setLink, day, setDay, time, setTime, at, isHalf, isUpdate },
    ...{ email, write, isOwn: own !== undefined, busy, send },
    canSend: isMeetingLink(link) && !isHalf && subject !== '' && body.length >= 10 && !busy,
  }
}

/**
 * Picked from what the hook returns, so renaming or retyping one of these fields there shows up
 * here as a type error.
 */
interface SendBarProps
  extends Pick<ReturnType<typeof useInvite>, 'at' | 'isUpdate' | 'busy' | 'canSend' | 'send'> {
  onClose(): void
}

/**
 * `canSend` is already false while `busy`, so the button needs no second check, and `busy` only
 * adds the spinner. The line beside it repeats the time that will be sent, as a last look before
 * sending.
 */
const SendBar = ({ at, isUpdate, busy, canSend, send, onClose }: SendBarProps) => (
  <div className="flex items-center justify-end gap-3">
    <p className="min-w-0 grow text-muted text-sm max-sm:hidden">
      {inviteTimeText(at) || "No time yet: they'll see the link"}
    </p>
    <Button variant="ghost" className="max-sm:hidden" onClick={onClose}>
      Cancel
    </Button>
    <Button disabled={!canSend} onClick={send} className="max-sm:h-11 max-sm:w-full">
      {busy && <Spinner />}
      {isUpdate ? 'Send update' : 'Send invite'}
    </Button>
  </div>
)
