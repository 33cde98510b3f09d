/*
 * Offers the fitting way to call off leave. Approved leave of somebody else opens a dialog that
 * collects a reason; in other cases a small button asks for confirmation in place. Both end in the
 * same call to the server and then tell the caller through onDone, which has to refresh what is
 * shown.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { rangeWithYear } from '../../../model/dates'
import { firstName } from '../../../model/names'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { useStep } from '../../ui/form/use-saving'

interface CancelLeaveButtonProps {
  id: string
  onDone(): void
  /** the whole request, where somebody else's leave may be withdrawn */
  request?: LeaveRequest
  /** says more where "Cancel" could mean the dialog */
  label?: string
  /** what stays approved, where only a change of it waits */
  change?: LeaveRequest['wasApproved']
}

/** Cancels one's own leave, or withdraws what was approved for somebody else. */
export function CancelLeaveButton({ request, change, ...rest }: CancelLeaveButtonProps) {
  // Without a request it is treated as one's own leave. For a pending request, the dates approved
  // earlier come from the request itself; otherwise the change prop is used.
  return request?.status === 'approved' && !request.mine ? (
    <WithdrawButton request={request} onDone={rest.onDone} />
  ) : (
    <CancelButton {...rest} change={request?.status === 'pending' ? request.wasApproved : change} />
  )
}

function CancelButton({ id, onDone, label = 'Cancel', change }: Omit<CancelLeaveButtonProps, 'request'>) {
  // The first click only swaps the button for a confirmation and its way back; nothing is sent
  // until the second.
  const [asking, setAsking] = useState(false)
  const { busy, step } = useStep()
  const cancel = () =>
    step('cancel', async () => {
      // If this call fails, the lines after it don't run: no success message appears, the
      // confirmation stays open and the caller isn't told.
      await rpc('time.leave.cancel', id, '')
      // Where only a change was waiting, withdrawing it leaves the earlier leave in force, so the
      // message names those dates instead of saying that all is cancelled.
      toast.success(
        change ? `Withdrawn. ${rangeWithYear(change.start, change.end)} stays approved.` : 'Cancelled.',
      )
      setAsking(false)
      onDone()
    })
  if (!asking)
    return (
      <Button variant="ghost" size="sm" onClick={() => setAsking(true)}>
        {change ? 'Withdraw change' : label}
      </Button>
    )
  // The confirming button takes the focus, because the button that was just pressed has gone from
  // the page. It is disabled while the call runs, which stops a second click from sending it
  // twice.
  return (
    <span className="flex gap-1">
      <Button variant="destructive" size="sm" autoFocus disabled={Boolean(busy)} onClick={cancel}>
        {change ? (busy ? 'Withdrawing…' : 'Yes, withdraw it') : busy ? 'Cancelling…' : 'Yes, cancel it'}
      </Button>
      <Button variant="ghost" size="sm" onClick={() => setAsking(false)}>
        Keep
      </Button>
    </span>
  )
}

function WithdrawButton({ request, onDone }: { request: LeaveRequest; onDone(): void }) {
  const { id, name, typeName, start, end, started, canEnd } = request
  const [open, setOpen] = useState(false)
  const close = () => setOpen(false)
  // The description grows with the case: leave that has started adds the warning about absence and
  // pay, and leave that can be ended points to the other way. A reason may be left out only before
  // the leave starts.
  return (
    <>
      <Button variant="ghost" size="sm" onClick={() => setOpen(true)}>
        Withdraw…
      </Button>
      <FormModal
        open={open}
        onClose={close}
        title={`Withdraw ${firstName(name)}'s ${typeName.toLowerCase()}?`}
        desc={`${rangeWithYear(start, end)}. ${
          started
            ? 'It has started. These days count as working days again, so a day without a check-in may show as absent, and cost pay. '
            : ''
        }${canEnd ? 'If they took some of it, choose “Back at work” in the request instead. ' : ''}The days go back to their balance and they're told, with your reason. The request is kept.`}
      >
        <ReasonForm
          hint="For example: recorded with the wrong dates."
          label="Withdraw leave"
          busyLabel="Withdrawing…"
          destructive
          cancel="Keep it"
          optional={!started}
          maxLength={300}
          run={reason => rpc('time.leave.cancel', id, reason)}
          onDone={() => {
            toast.success("Withdrawn. They've been told.")
            onDone()
          }}
          onClose={close}
        />
      </FormModal>
    </>
  )
}
