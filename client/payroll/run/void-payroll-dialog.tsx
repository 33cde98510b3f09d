/*
 * Asks for a reason and voids the month. When the form opens, it first loads a plan that may
 * contain one extra yes-or-no question, and the answer travels with the void request. On success
 * `onDone` receives the finished message, while the request and its failures stay with the reason
 * form.
 */
import { useState } from 'react'
import { monthYear } from '../../../model/dates'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { YesNo } from '../../ui/form/yes-no'

interface VoidPayrollDialogProps {
  open: boolean
  month: string
  onClose(): void
  onDone(message: string): void
}

/** Takes a month that was saved by mistake out of everything, without deleting it. */
export const VoidPayrollDialog = ({ open, ...props }: VoidPayrollDialogProps) => (
  <FormModal
    open={open}
    onClose={props.onClose}
    title={`Void ${monthYear(props.month)}`}
    desc="Nothing is deleted: this month's lines are kept, marked void and read-only, and count nowhere (totals, eTDS, certificates, the books). Saving the month again starts a new run beside it. eTDS files already made stay in Documents."
  >
    <VoidForm {...props} />
  </FormModal>
)

function VoidForm({ month, onClose, onDone }: Omit<VoidPayrollDialogProps, 'open'>) {
  // an approved month asks the same when it is opened again
  const { data: plan, error } = useLoaded(() => rpc('undo.plan', 'payroll.approval', month), [month], {
    live: false,
  })
  // Undefined means not answered yet, which has to stay distinct from a "no".
  const [isPaidOut, setIsPaidOut] = useState<boolean>()
  // The question's own text, or nothing. With a question, the button waits for an answer; without
  // one, it waits until the plan has loaded or failed, and the answer is left out of the request
  // altogether.
  const asks = plan?.asks
  return (
    <ReasonForm
      question="Reason"
      hint="Your name, the time and the reason are kept in the history."
      placeholder="Saved the wrong month by mistake"
      label="Void this month"
      busyLabel="Voiding…"
      destructive
      disabled={asks ? isPaidOut === undefined : !plan && !error}
      run={reason => rpc('payroll.void', month, reason, ...(asks ? [isPaidOut] : []))}
      onDone={() => onDone(`${monthYear(month)} is voided.`)}
      onClose={onClose}
    >
      {asks && <YesNo question={asks} value={isPaidOut} onChange={setIsPaidOut} />}
    </ReasonForm>
  )
}
