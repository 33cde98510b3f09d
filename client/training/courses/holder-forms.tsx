/*
 * Two small forms for changing one holder's assignment: moving its due date and granting another
 * try at a lesson. Both keep their input locally, send it through `useSaving`, and on success show
 * a toast, notify the parent and close. They share one panel for the layout, the error and the
 * buttons.
 */
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import { firstName } from '../../../model/names'
import type { CourseHolder } from '../../../model/training/methods'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'

/**
 * `Saved` is what the parent gets back: the stored date from the due form, nothing from the try
 * form, whose parent has to fetch the change itself.
 */
interface HolderFormProps<Saved> {
  holder: CourseHolder
  onClose(): void
  onSaved(saved: Saved): void
}

export function DueForm({ holder: { id, name, due }, onClose, onSaved }: HolderFormProps<string>) {
  const [day, setDay] = useState(due)
  const { busy, error, save } = useSaving()
  const saveDay = () =>
    save(
      () => rpc('training.assignment.due', id, day),
      saved => {
        // Worded from the server's answer rather than from `day`, as is the value passed up, so
        // both show what was stored.
        toast.success(
          saved.due ? `Due ${shortDay(saved.due)}. ${firstName(name)} is told.` : 'Due date cleared',
        )
        onSaved(saved.due)
        onClose()
      },
    )
  return (
    <Panel busy={busy} error={error} label="Save date" onSave={saveDay} onClose={onClose}>
      <Field label={`New due date for ${name}`} hint="Leave it empty to clear the due date.">
        <DateInput value={day} onChange={setDay} />
      </Field>
    </Panel>
  )
}

/**
 * Counted after trimming, so five spaces don't pass and “agreed” with its 6 letters does. The note
 * itself is sent untrimmed.
 */
const SHORTEST_NOTE = 5

interface TryFormProps extends HolderFormProps<void> {
  lesson: CourseHolder['coaching'][number]
}

export function TryForm({ holder: { id, name }, lesson, onClose, onSaved }: TryFormProps) {
  const [note, setNote] = useState('')
  const { busy, error, save } = useSaving()
  const grant = () =>
    save(
      () => rpc('training.attempt.grant', id, lesson.lessonId, note),
      () => {
        toast.success(`${firstName(name)} has one more try. They're told, with your note.`)
        onSaved()
        onClose()
      },
    )
  return (
    <Panel
      busy={busy}
      error={error}
      label="Give one more try"
      disabled={note.trim().length < SHORTEST_NOTE}
      onSave={grant}
      onClose={onClose}
    >
      <Field
        label={`One more try for ${name} on “${lesson.t}”`}
        hint="Required. What you agreed with them before this try. It's kept and sent to them."
      >
        <FormTextArea rows={2} maxLength={1000} value={note} onChange={setNote} />
      </Field>
    </Panel>
  )
}

interface PanelProps {
  busy: boolean
  error: string
  label: string
  /**
   * Blocks the save button alone, for input that isn't ready; `busy` blocks Cancel as well.
   */
  disabled?: boolean
  onSave(): void
  onClose(): void
  children: ReactNode
}

const Panel = ({ busy, error, label, disabled = false, onSave, onClose, children }: PanelProps) => (
  <section className="grid gap-3 rounded-lg bg-surface p-4">
    {children}
    <FormError error={error} />
    <div className="flex justify-end gap-2">
      <Button variant="outline" disabled={busy} onClick={onClose}>
        Cancel
      </Button>
      <Button disabled={busy || disabled} onClick={onSave}>
        {label}
      </Button>
    </div>
  </section>
)
