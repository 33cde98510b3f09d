/*
 * Records shares held when the book was set up, in a modal form. The form keeps each answer in its
 * own state, starts the date at the incorporation, and lets a missing shareholder be added on the
 * way. Saving first stores the value of one share if the book had none, then sends the holding,
 * and finally reloads the book and closes.
 */
import { useState } from 'react'
import type { ShareMoney } from '../../../model/secretarial/book'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormModal } from '../../ui/form/form-modal'
import { NumberInput } from '../../ui/form/number-input'
import { RadioCard } from '../../ui/form/radio-card'
import { useSaving } from '../../ui/form/use-saving'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { BookPersonSelect } from '../book/book-person-select'
import { DateField } from '../book/date-field'
import { useAddPerson } from '../book/use-add-person'
import { useBook } from '../use-book'

interface RecordHoldingSheetProps {
  open: boolean
  onClose(): void
}

export const RecordHoldingSheet = ({ open, onClose }: RecordHoldingSheetProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="Record a holding"
    desc="Shares held when the book was set up."
  >
    <HoldingForm onClose={onClose} />
  </FormModal>
)

/**
 * Id, title and optional description, in the order the cards appear. The id is what gets sent as
 * `money`.
 */
const MONEY: [ShareMoney, string, string?][] = [
  ['due', 'Still to be paid', 'Money shows it as share money due until the cash arrives'],
  ['received', 'Already received as share application money'],
]

/**
 * Recording stays disabled until there is a holder, a date and a number of shares. A count of 0
 * blocks it just like a blank one, as both are falsy, and so does a share value of 0 when that is
 * asked for.
 */
function HoldingForm({ onClose }: { onClose(): void }) {
  const { view, reload, putPerson } = useBook()
  const [holderId, setHolder] = useState('')
  const [on, setOn] = useState(view.co.incorporated)
  const [shares, setShares] = useState<number>()
  // asked for here the first time, as every holding builds on it
  const [asksValue] = useState(!view.s.nominal)
  const [nominal, setNominal] = useState<number>()
  // This and the first share number may stay blank. A blank or a 0 is sent as undefined, while 25
  // is sent as 25.
  const [certNo, setCertNo] = useState<number>()
  const [from, setFrom] = useState<number>()
  const [subscriber, setSubscriber] = useState(false)
  // The choice sits inside the subscriber toggle but is sent either way, as 'due' when nobody
  // touched it.
  const [money, setMoney] = useState<ShareMoney>('due')
  // `personSheet` is rendered beside `DialogForm`, not inside it, which keeps the new person's
  // fields out of this form. `setHolder` is passed along when adding, so that the new person can
  // become the chosen holder.
  const { addPerson, personSheet } = useAddPerson(putPerson)
  const saving = useSaving()
  // Takes the count as an argument because `shares` may be undefined; the check in `onSave`
  // narrows it to a number first.
  const record = (held: number) =>
    saving.save(
      async () => {
        // Has to come first: if this call fails, the await throws and no holding is sent without a
        // share value. If only the holding fails, trying again sends both, as `asksValue` is fixed
        // at the first render and doesn't change when the book gets its value.
        if (asksValue) await rpc('cosec.settings.save', { nominal })
        await rpc('cosec.setup.holding', {
          holderId,
          shares: held,
          on,
          certNo: certNo || undefined,
          from: from || undefined,
          subscriber,
          money,
        })
      },
      () => {
        // Not awaited, so the sheet closes without waiting for the book.
        void reload()
        onClose()
      },
    )
  return (
    <>
      <DialogForm
        {...saving}
        label="Record"
        disabled={!holderId || !shares || !on || (asksValue && !nominal)}
        onSave={() => shares && record(shares)}
        onClose={onClose}
      >
        {asksValue && (
          <Field label="Value of one share (Tk)" hint="As in the Memorandum, the same for every share.">
            <NumberInput value={nominal} onChange={setNominal} />
          </Field>
        )}
        <Field label="Shareholder">
          <BookPersonSelect
            people={view.b.people}
            value={holderId}
            onChange={setHolder}
            onAdd={draft => addPerson(setHolder, draft)}
          />
        </Field>
        <Field label="Shares">
          <NumberInput grouped step={1} value={shares} onChange={setShares} />
        </Field>
        <Field label="Held since">
          <DateField value={on} onChange={setOn} />
        </Field>
        <div className="grid grid-cols-2 gap-4">
          <Field label="Certificate no." optional>
            <NumberInput step={1} value={certNo} onChange={setCertNo} />
          </Field>
          <Field label="First share no." optional>
            <NumberInput step={1} value={from} onChange={setFrom} />
          </Field>
        </div>
        <ToggleRow
          label="Taken by a subscriber to the Memorandum at incorporation"
          hint="Money then records these shares as share capital on that day. Leave it off for shares from an older paper register (those are in the opening balances)."
          on={subscriber}
          onChange={setSubscriber}
        >
          <div role="radiogroup" aria-label="The subscription money" className="grid gap-2">
            <p className="font-medium text-compact">The subscription money</p>
            {MONEY.map(([id, title, desc]) => (
              <RadioCard key={id} on={money === id} title={title} desc={desc} onClick={() => setMoney(id)} />
            ))}
          </div>
        </ToggleRow>
      </DialogForm>
      {personSheet}
    </>
  )
}
