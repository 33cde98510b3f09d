/*
 * Records a further receipt from a founder under an instrument that exists already. The dialog
 * loads the entry options first and mounts the form once they are there; the form then sends
 * place, amount and date together with the instrument's id, kind and party. A successful save
 * shows a toast and closes the dialog.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { EntryOptions } from '../../../model/money/entry'
import { FOUNDER_KINDS, type FounderInstrument } from '../../../model/money/founder'
import { formatMoney } from '../../../model/money-text'
import type { Poisha } from '../../../model/poisha'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { NotLoaded } from '../../ui/not-loaded'
import { AmountInput } from '../kit/amount-input'
import { useEntryOptions } from '../kit/use-entry-options'

interface AddReceiptDialogProps {
  instrument: FounderInstrument
  open: boolean
  onClose(): void
}

/** More money under terms that are there already. */
export function AddReceiptDialog({ instrument, open, onClose }: AddReceiptDialogProps) {
  // The error is already left out by the hook when there are data, so the form stays up even if a
  // later load fails.
  const { data, error, reload } = useEntryOptions()
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={`Add money received from ${instrument.name}`}
      desc={`Money received again on this same ${FOUNDER_KINDS[instrument.kind].label.toLowerCase()}. It posts like the first receipt.`}
    >
      {data ? (
        <FounderReceiptForm instrument={instrument} options={data} onClose={onClose} />
      ) : (
        <NotLoaded error={error} retry={reload} rows={3} compact />
      )}
    </FormModal>
  )
}

/**
 * Needs loaded options from its first render: `useState(today)` reads the day once, so a later
 * change of `today` would move the latest day allowed but not the date chosen.
 */
function FounderReceiptForm({
  instrument: { id, kind, party_id, name },
  options: { places, today },
  onClose,
}: Pick<AddReceiptDialogProps, 'instrument' | 'onClose'> & { options: EntryOptions }) {
  // Empty until a place is chosen, which keeps saving disabled. The choice is limited to places in
  // BDT, because the amount is entered in taka.
  const [place_id, setPlace] = useState('')
  // Undefined while nothing is entered. Zero counts as missing too, both for the disabled button
  // and for the check in `onSave`, which also narrows the type for the call.
  const [amount_p, setAmount] = useState<Poisha>()
  const [date, setDate] = useState(today)
  const saving = useSaving()
  return (
    <DialogForm
      {...saving}
      label="Record it"
      disabled={!place_id || !amount_p}
      onClose={onClose}
      onSave={() =>
        amount_p &&
        saving.save(
          () => rpc('acc.founder.capture', { kind, instrument_id: id, party_id, place_id, amount_p, date }),
          ({ waits }) => {
            // The receipt is accepted either way; `waits` in the answer only adds the sentence
            // about approval.
            const approval = waits ? ' It waits for approval, as its month is closed.' : ''
            toast.success(`Recorded ${formatMoney(amount_p)} from ${name}.${approval}`)
            onClose()
          },
        )
      }
    >
      <Field label="Arrived in">
        <FormSelect
          placeholder="Choose…"
          value={place_id}
          onChange={setPlace}
          options={places.filter(({ currency }) => currency === 'BDT').map(({ id, name }) => [id, name])}
        />
      </Field>
      <Field label="Amount (৳)">
        <AmountInput value={amount_p} placeholder="0.00" onChange={setAmount} />
      </Field>
      <Field label="Received on">
        <DateInput value={date} max={today} onChange={setDate} />
      </Field>
    </DialogForm>
  )
}
