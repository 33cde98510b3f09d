/*
 * Asks for a reason and then voids a VAT record. The text says beforehand what will happen, fitted
 * to the record: a big one in register 6.1 is said to leave "Mushak-6.1, 6.10". The reason goes to
 * the service with the record's id.
 */
import { monthYear } from '../../../model/dates'
import type { VatRecord } from '../../../model/money/vat'
import { rpc } from '../../core/rpc'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'

interface VoidPurchaseProps {
  open: boolean
  record: VatRecord
  /** "6.1" */
  register: string
  /**
   * Adds the advice about an amended return; voiding stays possible either way.
   */
  filed: boolean
  onClose(): void
  onVoided(): void
}

export const VoidPurchase = ({ open, record, register, filed, onClose, onVoided }: VoidPurchaseProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="Void this record?"
    desc={`It comes out of Mushak-${register}${record.big ? ', 6.10' : ''} and the input credit for ${monthYear(record.period)}. Nothing is deleted: the record stays, marked void, with your name, the time and the reason.${filed ? " This month's return is already filed: correct it with an amended return too." : ''}`}
  >
    <ReasonForm
      placeholder="Added twice; the same bill of entry is on the 4th"
      label="Void it"
      cancel="Keep it"
      destructive
      run={why => rpc('acc.vat.doc.void', record.id, why)}
      onDone={onVoided}
      onClose={onClose}
    />
  </FormModal>
)
