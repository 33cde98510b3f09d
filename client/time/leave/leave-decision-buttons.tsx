import { useState } from 'react'
import { dayRangeText } from '../../../model/dates'
import { firstName } from '../../../model/names'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { daysText } from '../../../model/words'
import { Button } from '../../ui/button'
import { focusAfterRemove, focusByKey } from '../../ui/focus-restore'
import { DeclineWithReasonDialog } from './decline-dialog'
import { useLeaveDecision } from './use-leave-decision'

interface LeaveDecisionButtonsProps {
  request: LeaveRequest
  /** one of many in a list */
  inRow?: boolean
  onChange(): void
}

/** Answers a request, wherever it shows. */
export function LeaveDecisionButtons({ request, onChange, inRow = false }: LeaveDecisionButtonsProps) {
  const { id, name, typeName, start, end, days, reason } = request
  const [declining, setDeclining] = useState(false)
  const { busy, isClosed, approve, decline } = useLeaveDecision(request, () => {
    // some lists keep what was answered
    focusByKey(id)
    focusAfterRemove(id)
    onChange()
  })
  const size = inRow ? 'sm' : 'default'
  return (
    <>
      <Button
        variant={inRow ? 'ghost' : 'outline'}
        size={size}
        disabled={isClosed}
        onClick={() => setDeclining(true)}
      >
        Decline<span className="sr-only"> {name}</span>
      </Button>
      <Button
        haptic
        variant={inRow ? 'outline' : 'default'}
        size={size}
        disabled={isClosed}
        onClick={approve}
      >
        {busy === 'approve' ? 'Approving…' : 'Approve'}
        <span className="sr-only"> {name}</span>
      </Button>
      <DeclineWithReasonDialog
        open={declining}
        onClose={() => setDeclining(false)}
        busy={busy === 'reject'}
        title={`Decline ${firstName(name)}'s ${typeName.toLowerCase()}?`}
        what={`${dayRangeText(start, end)} · ${daysText(days)}${reason && ` · “${reason}”`}`}
        hint="They see this with the decline. Say what would work instead."
        placeholder="We need you on the 4th. Could you take the 5th?"
        onDecline={async why => {
          if (await decline(why)) setDeclining(false)
        }}
      />
    </>
  )
}
