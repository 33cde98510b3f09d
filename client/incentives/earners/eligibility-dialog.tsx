/*
 * Asks for a start month and an optional note, then switches one person's right to earn incentives
 * to its opposite through an RPC. The person's present state sets the title, the explanation and
 * the button, so one form serves both directions. The RPC's reply is an eligibility record that
 * goes up to the opener through onChanged, since nothing here keeps it.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { monthLater } from '../../../model/dates'
import type { EarnerRow, IncentiveEligibility } from '../../../model/incentives/methods'
import { monthText } from '../../../model/incentives/words/month-text'
import { formatTaka } from '../../../model/money-text'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { NativeSelect } from '../../ui/form/native-select'
import { useSaving } from '../../ui/form/use-saving'
import { FORM_ENTRY } from '../../ui/input'

interface EligibilityDialogProps {
  person: EarnerRow
  /** the first that a change may start in */
  thisMonth: string
  open: boolean
  onClose(): void
  onChanged(eligibility: IncentiveEligibility): void
}

/** Switches somebody on who can't earn yet, and off who can. */
export function EligibilityDialog({ open, ...form }: EligibilityDialogProps) {
  // `open` matters to the modal alone; the remaining props go on to SwitchForm as they came.
  const {
    person: { name, eligible },
    onClose,
  } = form
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={`Switch ${eligible ? 'off' : 'on'} incentives for ${name}?`}
      desc={
        eligible
          ? 'From the month you pick they earn nothing from any scheme, even if they sell. Months already approved stay as they are.'
          : 'From the month you pick, every scheme that covers them pays them, including commission on customers they sell.'
      }
    >
      <SwitchForm {...form} />
    </FormModal>
  )
}

/**
 * Offsets from thisMonth. With a thisMonth of 2026-11 the choices run from 2026-11 itself (0) to
 * 2027-04 (5).
 */
const MONTHS = [0, 1, 2, 3, 4, 5]

function SwitchForm({
  person: { id, name, eligible, soFar },
  thisMonth,
  onClose,
  onChanged,
}: Omit<EligibilityDialogProps, 'open'>) {
  // Starts at the earliest choice. When somebody with earnings so far is being switched off, that
  // choice brings up the warning about losing them, and picking a later month takes it away.
  const [from, setFrom] = useState(thisMonth)
  const [note, setNote] = useState('')
  const saving = useSaving()
  // Sends `!eligible`, the state wanted and not the present one, with spaces trimmed off the ends
  // of the note.
  const change = () =>
    saving.save(
      () => rpc('inc.eligibility.set', id, !eligible, from, note.trim()),
      eligibility => {
        onClose()
        onChanged(eligibility)
        // `eligible` and `from` are still those of the render that saved, so a true `eligible`
        // means the person has just been switched off, even though onChanged has already handed
        // the new record up.
        toast.success(
          `${name} ${eligible ? 'no longer earns' : 'can earn'} incentives from ${monthText(from)}.`,
        )
      },
    )
  return (
    <DialogForm {...saving} label={eligible ? 'Switch off' : 'Switch on'} onSave={change} onClose={onClose}>
      <Field
        label="Starting"
        hint={
          eligible && soFar > 0 && from === thisMonth
            ? `They lose the ${formatTaka(soFar)} that they earned this month so far. Start next month to pay it.`
            : undefined
        }
      >
        <NativeSelect className={FORM_ENTRY} value={from} onChange={setFrom}>
          {MONTHS.map(later => {
            const month = monthLater(thisMonth, later)
            return (
              <option key={month} value={month}>
                {monthText(month)}
              </option>
            )
          })}
        </NativeSelect>
      </Field>
      <Field
        label={
          <>
            Note <span className="font-normal text-muted">(optional, kept in the history)</span>
          </>
        }
      >
        <FormInput
          maxLength={200}
          value={note}
          onChange={setNote}
          placeholder={eligible ? 'e.g. Director, salaried' : 'e.g. Sales executive contract signed'}
        />
      </Field>
    </DialogForm>
  )
}
