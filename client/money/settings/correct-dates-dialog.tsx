/*
 * Shows a dialog that moves the dates on which the books and the financial year start, with a
 * reason kept beside the change. The form starts from the dates in the setup, holds edits locally
 * and sends the full set of dates in one call when saved.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { MONTH_NAMES } from '../../../model/dates'
import type { SetupState } from '../../../model/money/setup'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'

interface CorrectDatesDialogProps {
  setup: SetupState
  open: boolean
  onClose(): void
}

export const CorrectDatesDialog = ({ setup, open, onClose }: CorrectDatesDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="Correct the setup dates"
    desc="Only while setup is open. The opening balances move to the new start, and the dates before stay on record with your reason."
  >
    <CorrectDatesForm setup={setup} onClose={onClose} />
  </FormModal>
)

function CorrectDatesForm({ setup, onClose }: Omit<CorrectDatesDialogProps, 'open'>) {
  // A date not yet set becomes an empty string, which counts as missing below. Months run from 1
  // to 12, so the default of 7 selects the seventh name in the list; an emptied month choice falls
  // back to 7 as well.
  const { first_from = '', first_to = '', books_from = '', fy_start = 7 } = setup
  // Copied once when the form mounts, so a later change in setup doesn't overwrite what the user
  // has typed.
  const [dates, setDates] = useState({ first_from, first_to, books_from, fy_start })
  const [reason, setReason] = useState('')
  const saving = useSaving()
  // Merges one field into the others, which lets each input pass only its own part.
  const set = (part: Partial<typeof dates>) => setDates({ ...dates, ...part })
  // All three dates must be filled before saving. The reason also needs 4 characters after
  // trimming, so 'ab' with spaces around it isn't enough, and the trimmed text is what gets sent.
  const isWhole = dates.first_from && dates.first_to && dates.books_from
  return (
    <DialogForm
      {...saving}
      label="Correct the dates"
      disabled={!isWhole || reason.trim().length < 4}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.setup.rebase', dates, reason.trim()),
          () => {
            toast.success('The books keep the new dates.')
            onClose()
          },
        )
      }
    >
      <Field label="First financial year starts">
        <DateInput value={dates.first_from} onChange={day => set({ first_from: day })} />
      </Field>
      <Field label="First financial year ends">
        <DateInput value={dates.first_to} onChange={day => set({ first_to: day })} />
      </Field>
      <Field label="Books start">
        <DateInput value={dates.books_from} onChange={day => set({ books_from: day })} />
      </Field>
      <Field label="Later years start in">
        <FormSelect
          value={String(dates.fy_start)}
          onChange={month => set({ fy_start: Number(month) || 7 })}
          options={MONTH_NAMES.map((name, place) => [String(place + 1), name])}
        />
      </Field>
      <Field label="Why?">
        <FormTextArea
          value={reason}
          onChange={setReason}
          maxLength={300}
          placeholder="For example: the first year really started on the incorporation date"
        />
      </Field>
    </DialogForm>
  )
}
