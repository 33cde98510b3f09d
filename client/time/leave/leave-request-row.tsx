import { Paperclip } from 'lucide-react'
import { rangeWithYear } from '../../../model/dates'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { daysText } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { ColorDot } from '../../ui/color-dot'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { CancelLeaveButton } from './cancel-leave-button'
import { LeaveDecisionButtons } from './leave-decision-buttons'
import { LeaveStatusBadge, leaveStatusWord } from './leave-status'
import { LeaveWarnings } from './leave-warnings'
import { openLeaveDocument } from './open-document'
import { TravelLetterButton } from './travel-letter-button'

interface LeaveRequestRowProps {
  request: LeaveRequest
  /** says whose it is */
  team?: boolean
  onChange(): void
  onOpen?(): void
}

/** One request in a list, decided or cancelled on the spot. */
export function LeaveRequestRow({ request, team = false, onChange, onOpen }: LeaveRequestRowProps) {
  const { id, personId, name, typeName, color, paid, hasFile, status, canDecide, canCancel } = request
  return (
    <li
      data-item=""
      className="relative flex flex-wrap items-center gap-x-3 gap-y-2 border-line border-t px-4 py-3 transition-colors first:border-t-0 has-[[data-open]:hover]:bg-hover"
    >
      {team && <Avatar id={personId} name={name} size={32} className="self-start" />}
      <div data-focus={id} tabIndex={-1} className="min-w-0 grow basis-56 text-sm">
        <p className="flex flex-wrap items-center gap-x-2">
          {team && <span className="font-medium">{name}</span>}
          <span
            className={
              team ? 'flex items-center gap-1.5 text-muted' : 'flex items-center gap-1.5 font-medium'
            }
          >
            <ColorDot color={color} />
            {typeName}
          </span>
          {!paid && <span className="text-compact text-muted">unpaid</span>}
        </p>
        <p className="mt-0.5 text-compact text-muted">
          <LeaveDays request={request} />
        </p>
        <LeaveWarnings request={request} />
        <DecisionLine request={request} />
        {onOpen && (
          <button
            type="button"
            data-open=""
            className="no-hit absolute inset-0"
            aria-label={`Open ${name}'s ${typeName.toLowerCase()}`}
            onClick={onOpen}
          />
        )}
      </div>
      <div
        className={mergeClasses(
          // on phones the words of a quiet button begin where the text above does
          'relative ml-auto flex items-center gap-1.5 max-sm:w-full max-sm:has-[>button:first-child]:-ml-3 max-sm:has-[>button:first-child]:w-[calc(100%+12px)]',
          team && 'max-sm:pl-11',
        )}
      >
        {canDecide ? (
          <LeaveDecisionButtons inRow request={request} onChange={onChange} />
        ) : (
          <>
            {canCancel && status !== 'cancelled' && (
              <CancelLeaveButton id={id} request={request} onDone={onChange} />
            )}
            {team && <TravelLetterButton request={request} />}
          </>
        )}
        {hasFile && (
          <Button
            variant="ghost"
            size="icon"
            title="Open the document"
            aria-label="Open the attached document"
            onClick={() => openLeaveDocument(id)}
            className="sm:order-first"
          >
            <Paperclip />
          </Button>
        )}
        {!canDecide && (
          <span className="flex max-sm:ml-auto">
            <LeaveStatusBadge s={status} />
          </span>
        )}
      </div>
    </li>
  )
}

function LeaveDays({ request: { start, end, half, days, reason } }: { request: LeaveRequest }) {
  return (
    <>
      <span className="num">
        {rangeWithYear(start, end)}
        {half !== 'none' && (half === 'first' ? ' · morning' : ' · afternoon')} · {daysText(days)}
      </span>
      {reason && <em data-vexo-outside=""> · “{reason}”</em>}
    </>
  )
}

function DecisionLine({ request }: { request: LeaveRequest }) {
  const { status, decidedBy, cancelReason, note } = request
  if (status === 'pending' || !decidedBy) return null
  const words = status === 'cancelled' ? cancelReason : note
  return (
    <p className="mt-0.5 text-compact text-muted">
      {leaveStatusWord(status)} by {decidedBy}
      {words && <OutsideText>: {words}</OutsideText>}
    </p>
  )
}
