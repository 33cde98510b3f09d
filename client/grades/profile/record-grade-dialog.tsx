/*
 * Collects a level, reason, day, optional gross and note, and records them as one entry in a
 * person's grade history. The levels and reasons to choose from are loaded on mounting, while the
 * form's own defaults depend on whether this is the first entry. The server answers with the
 * updated record and its warnings; the warnings become toasts, and the record goes to the caller
 * after the dialog has closed.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { todayBd } from '../../../model/dates'
import type { GradeReason, PersonGrade } from '../../../model/grades/person-grade'
import { digitsAmount } from '../../../model/grades/typed-amounts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'

interface RecordGradeDialogProps {
  open: boolean
  person: PersonGrade['person']
  /** nothing is on their history yet */
  isFirst: boolean
  onClose(): void
  onDone(grade: PersonGrade): void
}

/** An entry of somebody's grade history, written by hand. */
export function RecordGradeDialog({ open, person, isFirst, onClose, onDone }: RecordGradeDialogProps) {
  const { data, error } = useLoaded(() => rpc('grades.boot'), [], { live: false })
  // Empty until one is picked, which keeps "Record" disabled. No other field is checked before
  // sending.
  const [level, setLevel] = useState('')
  // The select ignores an empty choice, so once set here there is a reason at all times.
  const [reason, setReason] = useState<GradeReason>(isFirst ? 'hire' : 'promotion')
  // A first entry starts from the day the person joined, if that is known, and otherwise from
  // today. With a start date of 1 March 2021, a first entry opens on that day and a later one on
  // today's date.
  const [effective, setEffective] = useState(() => (isFirst && person.startDate) || todayBd())
  // Kept as typed text, so the box shows just what was entered; digitsAmount turns it into an
  // amount when it is sent.
  const [gross, setGross] = useState('')
  const [note, setNote] = useState('')
  const saving = useSaving()
  const save = () =>
    saving.save(
      () =>
        rpc('grades.person.set', person.id, { level, reason, effective, gross: digitsAmount(gross), note }),
      ({ warnings, ...grade }) => {
        // Warnings come with a successful answer, so they don't hold anything back: the entry is
        // already recorded. They are split off first, so that onDone gets the grade record alone.
        for (const { text } of warnings) toast.warning(text)
        toast.success(`${person.name}: ${grade.current?.level ?? level} recorded`)
        onClose()
        onDone(grade)
      },
    )
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={isFirst ? 'Set grade' : 'Record a grade change'}
      desc={`${person.name}. Kept on their history with the date and reason.`}
    >
      <DialogForm {...saving} label="Record" disabled={!level} onSave={save} onClose={onClose}>
        <Field label="Level" error={error && `The levels didn't load. ${error}`}>
          <FormSelect
            value={level}
            onChange={setLevel}
            placeholder="Pick a level"
            options={(data?.current?.data.tracks ?? []).flatMap(track =>
              track.levels.map(one => [one.code, `${one.code} · ${one.titles[0] ?? track.name}`] as const),
            )}
          />
        </Field>
        <Field label="Why">
          <FormSelect
            value={reason}
            onChange={key => key && setReason(key as GradeReason)}
            options={(data?.reasons ?? []).map(({ key, label }) => [key, label] as const)}
          />
        </Field>
        <Field label="From">
          <DateInput value={effective} onChange={setEffective} />
        </Field>
        <Field
          label="Gross a month"
          hint="Optional. Below a legal minimum is refused; outside the band is a warning. As their latest entry, it moves their salary line from this date."
        >
          <FormInput inputMode="numeric" value={gross} onChange={setGross} placeholder="৳" />
        </Field>
        <Field label="Note">
          <FormTextArea rows={2} value={note} onChange={setNote} placeholder="Optional" />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
