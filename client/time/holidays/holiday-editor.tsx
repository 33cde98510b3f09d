/*
 * Adds or changes a company holiday in a modal that is open while a holiday is passed in. Before a
 * change that would turn the old date into a working day, the form asks through askAbsences, and a
 * refusal stops the save. A finished save calls onSaved and not onClose, so the parent has to
 * clear the holiday there.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { type CompanyHoliday, HOLIDAY_KINDS } from '../../../model/time/holidays'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { useLingering } from '../../ui/use-lingering'
import { askAbsences } from './ask-absences'

interface HolidayEditorProps {
  /** none keeps it closed; without an id it is a new one */
  holiday?: Partial<CompanyHoliday>
  onClose(): void
  onSaved(): void
}

export function HolidayEditor({ holiday, onClose, onSaved }: HolidayEditorProps) {
  // Title and form read this and not holiday, which is undefined once closed; otherwise the title
  // would switch to "Add a holiday" and the form vanish at once.
  const shown = useLingering(holiday)
  return (
    <FormModal
      open={Boolean(holiday)}
      onClose={onClose}
      title={shown?.id ? 'Change holiday' : 'Add a holiday'}
    >
      {shown && (
        <HolidayForm key={shown.id ?? shown.day} holiday={shown} onClose={onClose} onSaved={onSaved} />
      )}
    </FormModal>
  )
}

function HolidayForm({ holiday, onClose, onSaved }: Required<HolidayEditorProps>) {
  // The props are read just for the first draw. The key on the form gives another holiday fresh
  // fields.
  const [day, setDay] = useState(holiday.day ?? '')
  const [name, setName] = useState(holiday.name ?? '')
  const [kind, setKind] = useState(holiday.kind ?? 'company')
  const saving = useSaving()
  const { id, day: before = '', name: called = '' } = holiday
  const save = () =>
    saving.save(
      async () => {
        // Nothing is asked for a new holiday, or when the date stays and the kind isn't optional,
        // as with a new name. Moving it from the 5th to the 6th does ask, and about the 5th, with
        // the name it had before the edit.
        const isKept = !id || (day === before && kind !== 'optional')
        // Undefined marks a refusal: the callback below then skips the message and onSaved, and
        // the entries stay as typed.
        if (!isKept && !(await askAbsences({ id, day: before, name: called }))) return undefined
        return rpc('time.holidays.save', { id, day, name, kind })
      },
      saved => {
        if (!saved) return
        toast.success('Saved.')
        onSaved()
      },
    )

  return (
    <DialogForm {...saving} disabled={!day || !name.trim()} onSave={save} onClose={onClose}>
      <Field label="Date">
        <DateInput value={day} onChange={setDay} />
      </Field>
      <Field label="Name">
        <FormInput value={name} onChange={setName} maxLength={80} placeholder="Company anniversary" />
      </Field>
      <Field label="Kind">
        <FormSelect
          value={kind}
          onChange={chosen => setKind((chosen || 'company') as CompanyHoliday['kind'])}
          options={Object.entries(HOLIDAY_KINDS)}
        />
      </Field>
    </DialogForm>
  )
}
