/*
 * Marks one person as paid for a month, with an optional transfer reference. The typed reference
 * lives in this form until saving sends it with the month and the person's id.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import type { PaymentStepProps } from './month-step'

export function MarkPaidForm({ month: { month }, person, onClose, onDone }: PaymentStepProps) {
  // Starts empty for each new form, so one person's reference isn't offered for the next. Left
  // blank, it is sent as an empty string.
  const [reference, setReference] = useState('')
  const saving = useSaving()
  const markPaid = () =>
    saving.save(
      () => rpc('inc.paid', month, person.id, reference),
      paid => {
        // The returned month goes to `onDone`, which is how the page learns of the payment.
        onClose()
        onDone(paid)
        toast.success(`${firstName(person.name)} marked paid`)
      },
    )
  return (
    <DialogForm {...saving} label="Mark paid" onSave={markPaid} onClose={onClose}>
      <Field
        label="Transfer reference"
        hint="The bank or mobile-money transaction ID. Optional, but it ends most questions."
      >
        <FormInput value={reference} onChange={setReference} maxLength={100} placeholder="e.g. 9JK4L2M8QX" />
      </Field>
    </DialogForm>
  )
}
