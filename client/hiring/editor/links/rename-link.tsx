/*
 * Edits a copy of a link's name and hands the trimmed text to `onSave`. The dialog closes on a
 * true answer and can't be dismissed through the modal's own close while a save runs.
 */
import { useState } from 'react'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'

interface RenameLinkProps {
  label: string
  onSave(label: string): Promise<boolean>
  onClose(): void
}

export function RenameLink({ label, onSave, onClose }: RenameLinkProps) {
  // Read once at mount, so a new `label` prop doesn't replace what is being typed.
  const [typed, setTyped] = useState(label)
  const [busy, setBusy] = useState(false)
  const save = async () => {
    setBusy(true)
    // Spaces alone become an empty string, which is passed on like any other name. On false the
    // typed text stays for another try.
    if (await onSave(typed.trim())) return onClose()
    setBusy(false)
  }
  return (
    <FormModal
      open
      onClose={() => !busy && onClose()}
      title="Rename this link"
      desc="Only your team sees the name. The link itself doesn't change."
    >
      <DialogForm busy={busy} error="" onSave={save} onClose={onClose}>
        <Field label="Name">
          <FormInput
            autoFocus
            value={typed}
            maxLength={60}
            placeholder="For example: Boosted post, week 2"
            onChange={setTyped}
          />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
