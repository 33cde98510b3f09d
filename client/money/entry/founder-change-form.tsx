/*
 * Lets someone correct the amount, the date or the place of money that a founder put in, and sends
 * the correction with a reason. The inputs start from the entry as it stands, while the loaded
 * options bring today's date and the places to choose from. Saving runs through the shared saving
 * state: it calls the server, says in a toast whether the change took effect or waits, and then
 * tells the parent through onDone.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { EntryDetail } from '../../../model/money/entry'
import type { Poisha } from '../../../model/poisha'
import { isReason } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { NotLoaded } from '../../ui/not-loaded'
import { AmountInput } from '../kit/amount-input'
import { useEntryOptions } from '../kit/use-entry-options'

interface FounderChangeFormProps {
  entry: EntryDetail
  onClose(): void
  onDone(): void
}

/** What can have been typed wrongly of money that a founder put in; whose it is stays. */
export function FounderChangeForm({ entry: { id, no, ...entry }, onClose, onDone }: FounderChangeFormProps) {
  const { data, error, reload } = useEntryOptions()
  // Undefined stands for an empty amount, so the box can be cleared while typing; save refuses to
  // send it like that.
  const [amount_p, setAmount] = useState<Poisha | undefined>(entry.amount_p)
  const [date, setDate] = useState(entry.date)
  const [place_id, setPlace] = useState(entry.card?.place_id ?? '')
  const [why, setWhy] = useState('')
  const saving = useSaving()
  // This return has to stay below the hooks above, since React needs the same hooks in the same
  // order on each render. What follows may then count on data.today and data.places.
  if (!data) return <NotLoaded error={error} retry={reload} rows={4} compact />
  const save = async () => {
    // Catches an empty amount and also zero, before anything is sent.
    if (!amount_p) throw new Error('Type the amount.')
    // The entry is named by id, and the intent is fixed, so this form cannot turn the entry into
    // another sort. No person goes along in the card. The reason is trimmed just as it is for the
    // check that enables the button.
    return rpc('acc.entry.amend', id, {
      ...{ reason: why.trim(), intent: 'owner_put_in', date, ref: '' },
      card: { place_id, amount_p },
    })
  }
  return (
    <DialogForm
      {...saving}
      label="Save change"
      disabled={!isReason(why.trim())}
      onClose={onClose}
      onSave={() =>
        saving.save(save, changed => {
          // With waits set, the change is only a request. Otherwise the answer carries a new
          // number: if entry 12 becomes 15, the toast reads "Changed. 15 replaces 12."
          toast.success(
            changed.waits
              ? `Change of ${no} sent. It waits for approval, as its month is closed.`
              : `Changed. ${changed.no} replaces ${no}.`,
          )
          // Runs in both cases, also when the change still waits for approval.
          onDone()
        })
      }
    >
      <Field label="Amount (৳)">
        <AmountInput value={amount_p} onChange={setAmount} />
      </Field>
      <Field label={translate('entry.date')}>
        <DateInput value={date} max={data.today} onChange={setDate} />
      </Field>
      <Field label="Where it arrived">
        <FormSelect
          value={place_id}
          onChange={setPlace}
          options={data.places.filter(({ currency }) => currency === 'BDT').map(({ id, name }) => [id, name])}
        />
      </Field>
      <Field label="Why change it?" hint="Kept with the record.">
        <FormInput
          value={why}
          onChange={setWhy}
          maxLength={300}
          placeholder="e.g. The bank credited 1,20,000"
        />
      </Field>
    </DialogForm>
  )
}
