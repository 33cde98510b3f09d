import { monthYear } from '../../../model/dates'
import { rpc } from '../../core/rpc'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'

interface VoidPayrollDialogProps {
  open: boolean
  month: string
  onClose(): void
  onDone(message: string): void
}

/** Takes a month that was saved by mistake out of everything, without deleting it. */
export function VoidPayrollDialog({ open, month, onClose, onDone }: VoidPayrollDialogProps) {
  const name = monthYear(month)
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={`Void ${name}`}
      desc="Nothing is deleted: this month's lines are kept, marked void and read-only, and count nowhere (totals, eTDS, certificates, the books). Saving the month again starts a new run beside it. eTDS files already made stay in Documents."
    >
      <ReasonForm
        question="Reason"
        hint="Your name, the time and the reason are kept in the history."
        placeholder="Saved the wrong month by mistake"
        label="Void this month"
        busyLabel="Voiding…"
        destructive
        run={reason => rpc('payroll.void', month, reason)}
        onDone={() => onDone(`${name} is voided.`)}
        onClose={onClose}
      />
    </FormModal>
  )
}
