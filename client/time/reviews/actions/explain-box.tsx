/*
 * Gives the person under review a box to explain themselves, and for whole-day reviews a way to
 * ask for corrected times. ExplainBox picks its wording from the review's status and sends the
 * reply through the shared review action. FixTimeRow sends a separate request and borrows the
 * typed text as its reason. The two are independent, so asking for a fix does not send the
 * explanation.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { LinkButton } from '../../../ui/form/link-button'
import { useStep } from '../../../ui/form/use-saving'
import { TimeInput } from '../../../ui/inputs/time-input'
import { TOOLBAR_BUTTON } from '../../../ui/toolbar'
import { useMedia } from '../../../ui/use-media'
import { FixStayNote } from '../../attendance/fix-stay-note'
import { type ReviewActionProps, useReviewAction } from './use-review-action'

/**
 * Texts ending in a colon and a space are openings for the person to finish; the others can be
 * sent as they are.
 */
const QUICK_STARTS: [label: string, text: string][] = [
  ['Traffic', 'I was held up in traffic on the way in.'],
  ['Client or field visit', 'I was at a client or field visit: '],
  ['Worked from another place', 'I worked from another place that day: '],
  ['Forgot to check in/out', 'I forgot to check in or out on time.'],
]
/**
 * Must match the label in QUICK_STARTS exactly, because the click handler compares the two to
 * decide whether to open the time row.
 */
const FORGOT = 'Forgot to check in/out'

/** Where the person a review is about tells what happened. */
export function ExplainBox(props: ReviewActionProps) {
  const { id, personId, period, day, status, repliedAt, can } = props.review
  const { busy, act } = useReviewAction(props)
  const [text, setText] = useState('')
  const [fixing, setFixing] = useState(false)
  const entry = useRef<HTMLTextAreaElement>(null)
  const isWide = useMedia('(min-width: 768px)')
  // Focuses only from 768 px up. preventScroll keeps the page where it is, and the optional
  // chaining covers the case where replying isn't allowed and no text box exists.
  const focusBox = useEffectEvent(() => {
    if (isWide) entry.current?.focus({ preventScroll: true })
  })
  useEffect(() => focusBox(), [])
  const isDay = period === 'day'
  const isRecorded = status === 'recorded'
  // An earlier reply turns the box into one for additions, except on a recorded review, which
  // keeps its "Add your side" wording.
  const isMore = Boolean(repliedAt) && !isRecorded
  // This return has to stay below the hooks, since can.reply may change between renders and React
  // needs the same hooks to run each time.
  if (!can.reply)
    return (
      <p className="border-line border-t pt-4 text-muted text-sm">
        {status === 'dismissed' ? 'Closed. Nothing more is needed.' : 'Nothing to do here right now.'}
      </p>
    )
  // The order of the tests matters: recorded wins over an earlier reply, and an earlier reply wins
  // over an open question.
  const label = isRecorded
    ? 'Add your side'
    : isMore
      ? 'Add more'
      : status === 'asked'
        ? 'Your reply'
        : 'Explain what happened'
  const send = async () => {
    const isSent = await act(isMore ? 'Added' : 'Sent to your reviewer', () =>
      rpc('time.reviews.reply', id, text.trim()),
    )
    // Cleared only after success, so a refused reply can be sent again without retyping.
    if (isSent) setText('')
  }
  return (
    <section className="grid gap-3 border-line border-t pt-4">
      {isMore && <p className="text-sm">Thanks, your reply is with your reviewer.</p>}
      <Field
        label={label}
        hint={
          fixing
            ? 'Send your side too, so your reviewer sees both.'
            : 'Only you, your manager and the People team see it.'
        }
      >
        <FormTextArea
          ref={entry}
          value={text}
          onChange={setText}
          maxLength={1000}
          placeholder={`${isDay ? 'Where you were' : 'What happened'}, and anything they should know`}
        />
      </Field>
      {isDay && !text && !isMore && (
        <div role="group" aria-label="Quick starts" className="flex flex-wrap gap-2">
          {QUICK_STARTS.map(([name, start]) => (
            <button
              key={name}
              type="button"
              className={TOOLBAR_BUTTON}
              onClick={() => {
                // Any text hides the quick starts, so this also removes the button that was just
                // clicked.
                setText(start)
                if (name === FORGOT) setFixing(true)
                // Waits for the next frame, so that the focus moves to the text box after the
                // clicked button has gone from the page.
                requestAnimationFrame(() => entry.current?.focus())
              }}
            >
              {name}
            </button>
          ))}
        </div>
      )}
      {fixing && (
        <FixTimeRow personId={personId} day={day} why={text.trim()} onDone={() => setFixing(false)} />
      )}
      <div className="flex items-center justify-between gap-4">
        <span className="text-sm">
          {isDay && !fixing && !isRecorded && (
            <LinkButton onClick={() => setFixing(true)}>Ask to fix the time</LinkButton>
          )}
        </span>
        <Button disabled={busy || text.trim().length < 2} onClick={send}>
          {busy ? 'Sending…' : isMore ? 'Send' : 'Send explanation'}
        </Button>
      </div>
    </section>
  )
}

interface FixTimeRowProps {
  personId: string
  day: string
  /**
   * The trimmed text of the explanation box; it may be empty.
   */
  why: string
  onDone(): void
}

/**
 * Asks for a day's times to be corrected. One of the two times is enough: with only "Out" filled
 * in, came is sent as an empty string.
 */
function FixTimeRow({ personId, day, why, onDone }: FixTimeRowProps) {
  const [came, setCame] = useState('')
  const [left, setLeft] = useState('')
  const { busy, step } = useStep()
  const send = () =>
    step('fix', async () => {
      // An empty explanation is replaced by a standard reason, so the request never goes out
      // without one.
      await rpc('time.fix.request', day, came, left, why || 'Forgot to check in or out')
      toast.success("Sent to your manager. If it's approved, the day is checked again.")
      // Reached only when the request succeeded; on failure the row stays open with its times.
      onDone()
    })
  return (
    <div
      role="group"
      aria-label="Fix the time"
      className="flex flex-wrap items-end gap-3 rounded-md bg-surface p-3"
    >
      <p className="w-full font-medium text-compact">Fix the time</p>
      <Field label="In">
        <TimeInput value={came} onChange={setCame} className="w-32" />
      </Field>
      <Field label="Out">
        <TimeInput value={left} onChange={setLeft} className="w-32" />
      </Field>
      <Button variant="outline" disabled={Boolean(busy) || (!came && !left)} onClick={send}>
        {busy ? 'Sending…' : 'Ask to fix'}
      </Button>
      {(came || left) && <FixStayNote personId={personId} day={day} came={came} left={left} />}
    </div>
  )
}
