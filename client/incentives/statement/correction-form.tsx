/*
 * Adds a correction, with a reason, to a person's statement for a month. It is saved as an entry
 * of kind `adjustment`, and the statement that comes back goes to `onAdded` for the page to show.
 * Both a non-zero amount and a note that isn't blank are required.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { IncentiveStatement } from '../../../model/incentives/statement'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { CorrectionAmount } from '../correction-amount'

interface CorrectionFormProps {
  statement: IncentiveStatement
  onClose(): void
  onAdded(statement: IncentiveStatement): void
}

export function CorrectionForm({ statement: { id, month }, onClose, onAdded }: CorrectionFormProps) {
  const [amount, setAmount] = useState<number | null>(null)
  const [note, setNote] = useState('')
  const saving = useSaving()
  // Takes the amount as a parameter because the state may be null. The check in `onSave` lets
  // through just real amounts: null and 0 stop there, while -500 passes and takes money off.
  const add = (amount: number) =>
    saving.save(
      () => rpc('inc.entry.save', { month, name: id, kind: 'adjustment', amount, note }),
      statement => {
        onClose()
        onAdded(statement)
        toast.success('Correction added')
      },
    )
  return (
    <DialogForm
      {...saving}
      label="Add"
      disabled={!amount || !note.trim()}
      onSave={() => amount && add(amount)}
      onClose={onClose}
    >
      <Field label="Amount">
        <CorrectionAmount onChange={setAmount} />
      </Field>
      <Field label="Why">
        <FormInput
          maxLength={500}
          value={note}
          onChange={setNote}
          placeholder="e.g. Missed sale from 12 Oct"
        />
      </Field>
    </DialogForm>
  )
}
