/*
 * Asks for a person's new name and sends it to the server through saveName, which supplies the
 * isMeant passed on with it. A successful answer updates the open profile, reloads the People data
 * and raises an event for other parts of the page, before the dialog closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { raise } from '../../core/app-events'
import { rpc } from '../../core/rpc'
import { saveName } from '../../ui/ask-namesake'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { usePeople } from '../use-people'
import { useProfile } from './use-profile'

export function RenameEverywhereDialog({ open, onClose }: { open: boolean; onClose(): void }) {
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Rename everywhere"
      desc="Updates their leads, tasks and payroll. Past activity keeps the old name."
    >
      <RenameForm onClose={onClose} />
    </FormModal>
  )
}

function RenameForm({ onClose }: { onClose(): void }) {
  const { reload } = usePeople()
  const { profile, show } = useProfile()
  // Read once when the form mounts, so a later change of the profile doesn't overwrite what is
  // typed.
  const [text, setText] = useState(profile.name)
  // The check and the call both use the trimmed name: spaces alone can't be sent, and "Rafi Khan "
  // doesn't count as a new name.
  const name = text.trim()
  const saving = useSaving()
  const rename = () =>
    saving.save(
      () => saveName(isMeant => rpc('people.rename', profile.id, name, isMeant)),
      profile => {
        show({ profile })
        // Not awaited, so the dialog closes without waiting for the reload.
        void reload()
        raise('vkx:faces')
        toast.success('Renamed everywhere.')
        onClose()
      },
    )
  return (
    <DialogForm
      {...saving}
      label="Rename"
      busyLabel="Renaming…"
      disabled={!name || name === profile.name}
      onSave={rename}
      onClose={onClose}
    >
      <Field label="New name">
        <FormInput value={text} onChange={setText} />
      </Field>
    </DialogForm>
  )
}
