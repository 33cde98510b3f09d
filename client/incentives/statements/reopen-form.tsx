/*
 * Asks for a reason, reopens the month with it over rpc, and hands the answer to onDone.
 */
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { ReasonForm } from '../../ui/form/reason-form'
import type { MonthStepProps } from './month-step'

export const ReopenForm = ({ month: { month }, onClose, onDone }: MonthStepProps) => (
  <ReasonForm
    label="Reopen"
    busyLabel="Reopening…"
    destructive
    hint="Kept in the activity log."
    placeholder="e.g. A sale was missing from Leads"
    run={reason => rpc('inc.reopen', month, reason)}
    onClose={onClose}
    onDone={reopened => {
      // The answer goes up before the toast, so the toast follows a reopening that worked.
      onDone(reopened)
      toast.success('Reopened')
    }}
  />
)
