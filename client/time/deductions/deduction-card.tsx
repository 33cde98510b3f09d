/*
 * Shows one deduction with its history and the steps its can flags allow. Approving runs at once,
 * while declining, withdrawing and replying first open a box for text in place of the buttons. All
 * of them go through act, which passes the service's answer to onChanged. The card keeps no copy
 * of the deduction, so it changes when the parent hands the new one back as a prop.
 */
import { CircleCheck, CircleX, Clock, Undo2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { dayOfMoment, shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { givenName } from '../../../model/names'
import type { Deduction, DeductionStatus } from '../../../model/time/deductions'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { useStep } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { TheirSide } from '../their-side'

/**
 * Typed as a full Record, so a new status won't compile until it has a label, an icon and a colour
 * here.
 */
const DEDUCTION_STATUS_LABEL: Record<DeductionStatus, { label: string; icon: typeof Clock; ink: string }> = {
  pending: { label: 'Waiting for an owner', icon: Clock, ink: 'text-warn' },
  approved: { label: 'Taken off', icon: CircleCheck, ink: 'text-foreground' },
  declined: { label: 'Declined', icon: CircleX, ink: 'text-muted' },
  withdrawn: { label: 'Given back', icon: Undo2, ink: 'text-muted' },
}

interface DeductionCardProps {
  deduction: Deduction
  onChanged(deduction: Deduction): void
  /** stands before the amount, such as the day */
  head?: ReactNode
}

/**
 * These words are also the last part of the service call, as in time.deductions.decline, so
 * renaming one changes which call is made.
 */
type Box = 'decline' | 'withdraw' | 'reply'

/** One deduction with what the viewer may do about it. */
export function DeductionCard({ deduction, onChanged, head }: DeductionCardProps) {
  const { id, minutes, wholeDay, status, reason, theirSide, can, name } = deduction
  // Undefined shows the buttons; a value hides them and opens that box.
  const [box, setBox] = useState<Box>()
  const { busy, step } = useStep()
  const { label, icon: Icon, ink } = DEDUCTION_STATUS_LABEL[status]
  // The amount is struck through when the deduction does not count, or no longer does.
  const isVoid = status === 'declined' || status === 'withdrawn'
  // The work comes first: if it fails, the lines after it don't run, so the box stays open with
  // its text and no success is announced. The shared busy state disables the buttons while a step
  // is under way.
  const act = (done: string, work: () => Promise<Deduction>) =>
    step('act', async () => {
      onChanged(await work())
      setBox(undefined)
      toast.success(done)
    })
  return (
    <div className="flex gap-3 text-sm">
      <Icon aria-hidden="true" className={mergeClasses('mt-0.5 size-4 shrink-0', ink)} />
      <div className="grid min-w-0 grow gap-1">
        <p className="num">
          {head && <span className="text-muted">{head} · </span>}
          <span className={mergeClasses('font-medium', isVoid && 'line-through')}>
            {durationText(minutes)}
            {wholeDay && ' (whole day)'}
          </span>{' '}
          <span className={ink}>{label}</span>
        </p>
        <p>{reason}</p>
        {whoLines(deduction).map(line => (
          <p key={line} className="text-compact text-muted">
            {line}
          </p>
        ))}
        {theirSide && (
          <TheirSide title="Their side" className="mt-1">
            {theirSide}
          </TheirSide>
        )}
        {!box && Object.values(can).some(Boolean) && (
          <div className="mt-2 flex flex-wrap gap-2">
            {can.withdraw && (
              <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={() => setBox('withdraw')}>
                {status === 'approved' ? 'Give back' : 'Take back'}
              </Button>
            )}
            {can.decline && (
              <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={() => setBox('decline')}>
                Decline
              </Button>
            )}
            {can.approve && (
              <Button
                size="sm"
                disabled={Boolean(busy)}
                onClick={() =>
                  act(`${durationText(minutes)} taken off ${givenName(name)}'s hours`, () =>
                    rpc('time.deductions.approve', id),
                  )
                }
              >
                Approve
              </Button>
            )}
            {can.reply && (
              <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={() => setBox('reply')}>
                Add your side
              </Button>
            )}
          </div>
        )}
        {box && (
          <AnswerBox
            key={box}
            {...boxWords(box, status)}
            busy={Boolean(busy)}
            onClose={() => setBox(undefined)}
            onSend={text => act(boxWords(box, status).done, () => rpc(`time.deductions.${box}`, id, text))}
          />
        )}
      </div>
    </div>
  )
}

/**
 * Gives the wording of a box and the least text it needs. The status matters for withdrawing
 * alone.
 */
function boxWords(box: Box, status: DeductionStatus) {
  if (box === 'decline')
    return { label: "Why you're declining it", send: 'Decline', least: 4, done: 'Declined' }
  if (box === 'reply')
    return { label: 'Your side', send: 'Add your side', least: 2, done: 'Your side is added' }
  // Giving back time that was already taken off needs a reason of four characters. Taking back a
  // request that still waits needs none, so least is 0 and an empty text may be sent.
  return status === 'approved'
    ? { label: 'Why the time is given back', send: 'Give the time back', least: 4, done: 'Time given back' }
    : { label: 'Why (optional)', send: 'Take back', least: 0, done: 'Request taken back' }
}

interface AnswerBoxProps {
  label: string
  /**
   * Label of the send button, and also what sets the length limit: "Add your side" allows 1000
   * characters, other words 500. Rewording it in boxWords alone would shorten replies.
   */
  send: string
  /**
   * Fewest characters after trimming; spaces alone don't reach it unless it is 0.
   */
  least: number
  busy: boolean
  onClose(): void
  onSend(text: string): void
}

/**
 * Keeps its text to itself. The parent keys it by box, so words typed for one step never turn up
 * in another.
 */
function AnswerBox({ label, send, least, busy, onClose, onSend }: AnswerBoxProps) {
  const [text, setText] = useState('')
  return (
    <div className="mt-2 grid gap-2">
      <Field label={label}>
        <FormTextArea
          autoFocus
          rows={2}
          value={text}
          onChange={setText}
          maxLength={send === 'Add your side' ? 1000 : 500}
        />
      </Field>
      <div className="flex justify-end gap-2">
        <Button variant="ghost" size="sm" onClick={onClose}>
          Cancel
        </Button>
        <Button size="sm" disabled={busy || text.trim().length < least} onClick={() => onSend(text.trim())}>
          {busy ? 'Saving…' : send}
        </Button>
      </div>
    </div>
  )
}

const dayOf = (moment: string) => shortDay(dayOfMoment(moment))

/**
 * Tells who asked, who decided and who gave it back, in one or two lines. The lines serve as list
 * keys in the card.
 */
function whoLines(deduction: Deduction) {
  const { status, requestedBy, requestedAt, decidedBy, decidedAt, declineReason } = deduction
  const { withdrawnBy, withdrawnAt, withdrawReason } = deduction
  // An empty reason adds nothing, not even the colon.
  const because = (reason: string) => (reason ? `: ${reason}` : '')
  const asked = `Asked by ${requestedBy} on ${dayOf(requestedAt)}`
  // Somebody who decided on their own request gets one short "By" line instead of being named
  // twice. This is also worked out while nobody has decided, but then the list below takes the
  // asked line.
  const decided =
    requestedBy === decidedBy
      ? `By ${requestedBy} on ${dayOf(decidedAt || requestedAt)}`
      : `Asked by ${requestedBy}, ${status === 'declined' ? 'declined' : 'approved'} by ${decidedBy} on ${dayOf(decidedAt)}`
  // The decline reason is added to either first line, and is empty text when there is none. The
  // filter drops the second entry unless the deduction was withdrawn by somebody.
  return [
    (decidedBy ? decided : asked) + because(declineReason),
    status === 'withdrawn' && withdrawnBy
      ? `Given back by ${withdrawnBy} on ${dayOf(withdrawnAt)}${because(withdrawReason)}`
      : '',
  ].filter(Boolean)
}
