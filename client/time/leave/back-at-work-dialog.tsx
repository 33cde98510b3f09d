/*
 * Asks for the first day back and ends approved leave there. The outer dialog explains the effect,
 * while the inner form holds the date and saves it. The changed request that comes back goes to
 * onDone, so the caller can replace its copy.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { addDays, earlierOf, laterOf, rangeWithYear } from '../../../model/dates'
import { firstName } from '../../../model/names'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { useTime } from '../use-time-boot'

interface BackAtWorkDialogProps {
  open: boolean
  request: LeaveRequest
  onClose(): void
  onDone(changed: LeaveRequest): void
}

/** Ends leave early: what was taken stays leave. */
export function BackAtWorkDialog({ open, request, ...form }: BackAtWorkDialogProps) {
  const { mine, name, start, end } = request
  return (
    <FormModal
      open={open}
      onClose={form.onClose}
      title={mine ? 'Back at work early?' : `Is ${firstName(name)} back at work early?`}
      desc={`Leave was approved for ${rangeWithYear(start, end)}. What was taken stays leave. From the day of coming back, these are working days again.`}
    >
      <BackForm request={request} {...form} />
    </FormModal>
  )
}

function BackForm({ request: { id, start, end }, onClose, onDone }: Omit<BackAtWorkDialogProps, 'open'>) {
  const { today } = useTime().boot
  // The first day of leave can't be the day of return, so at least one day stays leave.
  const first = addDays(start, 1)
  // Proposes today, held between the earliest return and the last day of leave. For 10 to 14
  // March, today the 12th gives the 12th, the 8th gives the 11th and the 20th gives the 14th.
  const [back, setBack] = useState(laterOf(first, earlierOf(today, end)))
  const saving = useSaving()
  const save = () =>
    saving.save(
      () => rpc('time.leave.end', id, back),
      changed => {
        // The last day of leave comes from the answer, not from the date typed, which is the day
        // of return. Passing it as both ends names a single day.
        toast.success(`Saved. The leave ends on ${rangeWithYear(changed.end, changed.end)}.`)
        onDone(changed)
      },
    )
  return (
    <DialogForm {...saving} disabled={!back} onSave={save} onClose={onClose}>
      <Field label="First day back">
        <DateInput value={back} min={first} max={end} onChange={setBack} />
      </Field>
    </DialogForm>
  )
}
