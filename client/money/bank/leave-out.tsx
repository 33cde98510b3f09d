/*
 * Asks for a reason and then marks one bank line as left out. The dialog follows `line`: DialogFor
 * hands its content the line to show and whether it is open. The amount is shown without its sign,
 * and a word says the direction, so −500 reads as 5.00 out.
 */
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import type { BankLine } from '../../../model/money/bank-review'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { LineAmount } from './line-amount'

interface LeaveOutProps {
  /**
   * Undefined while no line is being left out.
   */
  line: BankLine | undefined
  onClose(): void
  onDone(line: BankLine): void
}

/** A line that is no business of the books, such as a hold that the bank released. */
export const LeaveOut = ({ line, onClose, onDone }: LeaveOutProps) => (
  <DialogFor value={line}>
    {(shown, open) => (
      <FormModal open={open} onClose={onClose} title="Leave this line out of the books?">
        <p className="mb-4 text-muted text-sm">
          <LineAmount amount={Math.abs(shown.amount_p)} currency={shown.currency} />{' '}
          {shown.amount_p < 0 ? 'out' : 'in'} on {shortDay(shown.value_date)} ({shown.place_name}) is kept,
          marked left out with your reason, and never posted. It stops holding up the month's close.
        </p>
        <ReasonForm
          placeholder="For example: a card hold the bank released the next day"
          label="Leave it out"
          destructive
          maxLength={300}
          run={reason => rpc('acc.bank.exclude', shown.id, reason)}
          onDone={() => {
            // Reports `shown` and not `line`, as only `shown` is sure to be a line here.
            toast.success('Left out of the books.')
            onDone(shown)
          }}
          onClose={onClose}
        />
      </FormModal>
    )}
  </DialogFor>
)
