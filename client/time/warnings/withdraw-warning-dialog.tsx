/*
 * Asks for a reason and withdraws a warning with it. ReasonForm holds the text and runs the call;
 * this dialog supplies the wording, the rpc call and what happens afterwards.
 */
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import type { AnswerWarningProps } from './acknowledge-warning-dialog'

/**
 * Rendered with open fixed to true, so the parent shows and hides it by mounting and unmounting
 * it.
 */
export function WithdrawWarningDialog({ warning, onClose, onDone }: AnswerWarningProps) {
  return (
    <FormModal
      open
      onClose={onClose}
      title="Withdraw this warning?"
      desc={`${firstName(warning.personName)} is told, with your reason. The record and the letter are kept, marked withdrawn.`}
    >
      <ReasonForm
        placeholder="For example: we talked it through; it was a misunderstanding."
        label="Withdraw"
        busyLabel="Withdrawing…"
        destructive
        cancel="Keep it"
        run={reason => rpc('warnings.withdraw', warning.id, reason)}
        onDone={() => {
          // Only announces and reports the change. Closing isn't done here, as onClose is handed
          // to ReasonForm separately.
          toast.success('Warning withdrawn')
          onDone()
        }}
        onClose={onClose}
      />
    </FormModal>
  )
}
