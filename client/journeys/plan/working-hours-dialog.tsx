/*
 * Edits one person's working hours in a modal, on a local draft. Each input merges its own field
 * into the draft, and nothing leaves the component until the form is saved, when the whole draft
 * goes to `onSave`. The form has no busy state or error of its own, so whatever follows the save
 * is up to the caller.
 */
import { useState } from 'react'
import type { WorkingHours } from '../../../model/journeys/plan'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { TimeInput } from '../../ui/inputs/time-input'

interface WorkingHoursDialogProps {
  open: boolean
  current: WorkingHours | undefined
  onClose(): void
  onSave(hours: WorkingHours): void
}

export const WorkingHoursDialog = ({ open, current, onClose, onSave }: WorkingHoursDialogProps) => {
  // `current` only seeds the draft at mount; a later change of the prop doesn't reach the inputs.
  const [hours, setHours] = useState(
    current ?? { on: true, from: '10:00', to: '18:00', days: 'Saturday to Thursday', note: '' },
  )
  // Merges into the hours of this render, so two calls in one handler would keep only the second.
  const set = (part: Partial<WorkingHours>) => setHours({ ...hours, ...part })
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Set working hours"
      desc="Only switch this on when this person has agreed set hours (for example for team meetings). Most sales executives plan their own day."
    >
      <DialogForm
        busy={false}
        error=""
        onClose={onClose}
        onSave={() => {
          onClose()
          // `on` is forced, so saving hours that were switched off switches them on.
          onSave({ ...hours, on: true })
        }}
      >
        <div className="grid grid-cols-2 gap-4">
          <Field label="From">
            <TimeInput value={hours.from} onChange={from => set({ from })} />
          </Field>
          <Field label="To">
            <TimeInput value={hours.to} onChange={to => set({ to })} />
          </Field>
        </div>
        <Field label="Days">
          <FormInput value={hours.days} maxLength={80} onChange={days => set({ days })} />
        </Field>
        <Field label="Why (shown to them)">
          <FormInput
            value={hours.note}
            maxLength={200}
            onChange={note => set({ note })}
            placeholder="e.g. team call at 11:00"
          />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
