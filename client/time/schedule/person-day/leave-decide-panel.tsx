/*
 * Shows one leave entry of a day and, for a viewer who may decide, lets them approve or decline it
 * on the spot; others get a link to the request. The card draws its type, days and status from the
 * entry it is given. The deciding part then loads the full request for the reason, the warnings
 * and the document, and hands the entry's id and revision to a shared hook that supplies the two
 * actions.
 */
import { useState } from 'react'
import { dayMonthShort } from '../../../../model/dates'
import type { PersonDayLeave } from '../../../../model/time/schedule'
import type { Go } from '../../../core/app-context'
import { colorVar } from '../../../core/palette'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { Button } from '../../../ui/button'
import { FormTextArea } from '../../../ui/form/form-entries'
import { mergeClasses } from '../../../ui/merge-classes'
import { LeaveWarnings } from '../../leave/leave-warnings'
import { openLeaveDocument } from '../../leave/open-document'
import { useLeaveDecision } from '../../leave/use-leave-decision'
import { longDay } from '../long-day'
import { LeaveDot } from '../marks'

interface LeaveDecidePanelProps {
  leave: PersonDayLeave
  onChanged(): void
  go: Go
}

/** Leave on a day of the schedule, answered in place. */
export function LeaveDecidePanel({ leave, onChanged, go }: LeaveDecidePanelProps) {
  const { id, type, color, status, canDecide } = leave
  // Two looks are told apart: pending has a dashed border and reads as waiting, and any other
  // status reads as approved.
  const isWaiting = status === 'pending'
  return (
    <article
      className={mergeClasses(
        'rounded-md border border-line-strong p-3.5 text-sm',
        isWaiting && 'border-dashed',
      )}
    >
      <p className="flex items-center gap-2 font-medium">
        <LeaveDot color={colorVar(color)} pending={isWaiting} size={9} />
        {type}
        <span
          className={mergeClasses('ml-auto font-normal text-compact', isWaiting ? 'text-warn' : 'text-good')}
        >
          {isWaiting ? 'Waiting' : 'Approved'}
        </span>
      </p>
      <p className="num mt-1 text-compact text-muted">{leaveDaysText(leave)}</p>
      {canDecide ? (
        <Decision leave={leave} onChanged={onChanged} />
      ) : (
        <Button
          variant="link"
          className="mt-2 h-auto p-0 text-compact"
          onClick={() => go('time.leave', { id })}
        >
          Open request
        </Button>
      )}
    </article>
  )
}

/**
 * Joins up to three parts, with the filter dropping those that are false or absent. A one-day
 * leave with half set to first and a decider reads as the long day, then "first half", then "by"
 * and the name; a longer one shows its two ends in short form.
 */
function leaveDaysText({ start, end, half, decidedBy }: PersonDayLeave) {
  return [
    start === end ? longDay(start) : `${dayMonthShort(start)} – ${dayMonthShort(end)}`,
    half !== 'none' && (half === 'first' ? 'first half' : 'second half'),
    decidedBy && `by ${decidedBy}`,
  ]
    .filter(Boolean)
    .join(' · ')
}

/**
 * Mounted only when the viewer can decide, so the request isn't fetched for others. The buttons
 * don't depend on that load: reason, warnings and document link join them when it arrives, and
 * until then the hook receives no value for what was taken.
 */
function Decision({ leave: { id, rev }, onChanged }: Omit<LeaveDecidePanelProps, 'go'>) {
  // the days and the kind are there already; this has the reason
  const { data: request } = useLoaded(() => rpc('time.leave.get', id), [id])
  // Swaps the two buttons for the form that asks why. A first press on Decline therefore sends
  // nothing.
  const [declining, setDeclining] = useState(false)
  // Kept outside the form, so text typed before Cancel is there again when the form reopens. It is
  // trimmed both for the check and for sending, so spaces alone can't serve as a reason.
  const [reason, setReason] = useState('')
  const { busy, isClosed, approve, decline } = useLeaveDecision({ id, rev, taken: request?.taken }, onChanged)
  return (
    <>
      {request?.reason && <p className="mt-1 text-compact italic">“{request.reason}”</p>}
      {request && <LeaveWarnings request={request} />}
      {request?.hasFile && (
        <Button variant="link" className="mt-1 h-auto p-0 text-compact" onClick={() => openLeaveDocument(id)}>
          Open the document
        </Button>
      )}
      {declining ? (
        <div className="mt-3 grid gap-2">
          <FormTextArea
            rows={2}
            autoFocus
            aria-label="Why"
            value={reason}
            onChange={setReason}
            maxLength={300}
            placeholder="Say why, so they know what to change"
          />
          <div className="flex gap-2">
            <Button
              variant="destructive"
              size="sm"
              disabled={isClosed || !reason.trim()}
              onClick={() => decline(reason.trim())}
            >
              {busy ? 'Declining…' : 'Decline'}
            </Button>
            <Button variant="ghost" size="sm" onClick={() => setDeclining(false)}>
              Cancel
            </Button>
          </div>
        </div>
      ) : (
        <div className="mt-3 flex gap-2">
          <Button size="sm" disabled={isClosed} onClick={approve}>
            {busy ? 'Approving…' : 'Approve'}
          </Button>
          <Button variant="outline" size="sm" disabled={isClosed} onClick={() => setDeclining(true)}>
            Decline
          </Button>
        </div>
      )}
    </>
  )
}
