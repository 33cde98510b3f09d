/*
 * Asks for a reason and keeps the save button disabled until `isReason` accepts the text. Saving
 * hands the text to the caller's `run`, and success closes the form before the caller hears that
 * it is done.
 */
import { useState } from 'react'
import { isReason } from '../../../model/words'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'

interface ReasonFormProps {
  hint: string
  /** the step that needs a reason */
  label: string
  cancel?: string
  run(reason: string): Promise<unknown>
  onDone(): void
  onClose(): void
}

/** A step that is done once somebody has said why. */
export function ReasonForm({ hint, label, cancel, run, onDone, onClose }: ReasonFormProps) {
  const [text, setText] = useState('')
  // Trimmed once, so the text that is checked is exactly the text that is sent.
  const reason = text.trim()
  const saving = useSaving()
  return (
    <DialogForm
      {...saving}
      label={label}
      cancel={cancel}
      disabled={!isReason(reason)}
      onSave={() =>
        saving.save(
          () => run(reason),
          () => {
            // A caller that clears its state in `onClose` has done so by the time `onDone` runs.
            onClose()
            onDone()
          },
        )
      }
      onClose={onClose}
    >
      <Field label="Why" hint={hint}>
        <FormTextArea value={text} onChange={setText} />
      </Field>
    </DialogForm>
  )
}
