/*
 * Lets a manager change or remove the times of one person's day, with a reason. A row opens the
 * dialog and its absence closes it; the form inside starts from that row's times. Saving sends the
 * new times next to the row's own, then closes the dialog and tells the caller to load again.
 * Earlier changes to the same day are listed below the fields.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import type { AttendanceDay } from '../../../model/time/attendance'
import { onClock } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogFor } from '../../ui/dialog-for'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { TimeInput } from '../../ui/inputs/time-input'
import { StayNote } from './stay-note'

interface CorrectDayDialogProps {
  /**
   * Undefined while no row is being corrected.
   */
  row: AttendanceDay | undefined
  day: string
  onClose(): void
  onDone(): void
}

/** A manager sets somebody's times of a day right. */
export const CorrectDayDialog = ({ row, day, onClose, onDone }: CorrectDayDialogProps) => (
  <DialogFor value={row}>
    {(shown, open) => (
      <FormModal
        open={open}
        onClose={onClose}
        title={`${shown.name}, ${shortDay(day, true)}`}
        desc="Correct the times. Clear both to remove the day."
      >
        <CorrectDayForm row={shown} day={day} onClose={onClose} onDone={onDone} />
      </FormModal>
    )}
  </DialogFor>
)

function CorrectDayForm({ row, day, onClose, onDone }: CorrectDayDialogProps & { row: AttendanceDay }) {
  // The row supplies starting values; from then on the fields live in this form, and typing
  // doesn't touch the row.
  const [came, setCame] = useState(row.in)
  const [left, setLeft] = useState(row.out)
  const [why, setWhy] = useState('')
  const saving = useSaving()
  // Two empty times mean removal, which turns the button destructive and relabels it. One empty
  // time is an ordinary save: 09:00 with no leaving time is a day still open.
  const isRemoval = !came && !left
  // For a row of 09:00 and no leaving time, entering 18:00 sends 09:00 and 18:00, followed by the
  // old pair of 09:00 and an empty string.
  const send = () =>
    saving.save(
      () => rpc('time.attendance.edit', row.personId, day, came, left, why, { in: row.in, out: row.out }),
      () => {
        toast.success('Saved.')
        onClose()
        onDone()
      },
    )
  // A reason made of spaces keeps the button disabled; the text itself is sent as typed.
  return (
    <DialogForm
      {...saving}
      label={isRemoval ? 'Remove this day' : 'Save'}
      destructive={isRemoval}
      disabled={!why.trim()}
      onSave={send}
      onClose={onClose}
    >
      <div className="grid grid-cols-2 gap-4">
        <Field label="Came in">
          <TimeInput value={came} onChange={setCame} />
        </Field>
        <Field label="Left">
          <TimeInput value={left} onChange={setLeft} />
        </Field>
        <StayNote came={came} left={left} className="col-span-2" />
      </div>
      <Field label="Why" hint="Kept in the history.">
        <FormInput
          value={why}
          onChange={setWhy}
          maxLength={200}
          placeholder="Forgot to check out; confirmed with them"
        />
      </Field>
      <DayHistory personId={row.personId} day={day} />
    </DialogForm>
  )
}

function DayHistory({ personId, day }: { personId: string; day: string }) {
  const { data } = useLoaded(() => rpc('time.attendance.history', personId, day))
  // Loading, a failed load and an empty history look alike: the section is left out and the form
  // works without it.
  if (!data?.length) return null
  return (
    <section>
      <h3 className="mb-1.5 font-medium text-compact">History</h3>
      <ul className="grid gap-2 text-compact">
        {data.map(({ at, by, text }) => (
          <li key={at + text}>
            <p className="num text-muted">
              {MOMENT.format(new Date(at))}, {by}
            </p>
            <p className="num">{onClock(text)}</p>
          </li>
        ))}
      </ul>
    </section>
  )
}

/**
 * Built once and shared by the entries. The language is fixed, while the time zone is the
 * browser's, as none is given; h23 writes midnight as 00.
 */
const MOMENT = new Intl.DateTimeFormat('en-GB', {
  day: 'numeric',
  month: 'short',
  hour: '2-digit',
  minute: '2-digit',
  hourCycle: 'h23',
})
