/*
 * Edits the given fields of a profile in a modal and sends just what differs from the profile as
 * it stands now. Typed texts are kept apart and laid over starting texts that are worked out anew
 * on each render. After the save the returned profile is shown, the people are read again and the
 * dialog closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { raise } from '../../core/app-events'
import { rpc } from '../../core/rpc'
import { saveAddress } from '../../ui/ask-former-holder'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { usePeople } from '../use-people'
import { FieldControl } from './field-control'
import { changedTexts, type FieldTexts, startingTexts } from './field-editing'
import { type AnyField, isMasked, storedText } from './profile-texts'
import { useProfile } from './use-profile'

interface ProfileFieldsDialogProps {
  open: boolean
  onClose(): void
  /** of the section */
  title: string
  fields: AnyField[]
}

/** Changes one section of a profile. */
export function ProfileFieldsDialog({ open, ...form }: ProfileFieldsDialogProps) {
  // Read for the note on hidden numbers, which appears when a stored value is really masked, not
  // just when a field is sensitive.
  const { profile } = useProfile()
  return (
    <FormModal
      open={open}
      onClose={form.onClose}
      size="md"
      title={`Edit ${form.title.toLowerCase()}`}
      desc={
        form.fields.some(field => isMasked(storedText(field, profile))) &&
        'Hidden numbers stay as they are unless you type a new one.'
      }
    >
      <FieldsForm {...form} />
    </FormModal>
  )
}

function FieldsForm({ title, fields, onClose }: Omit<ProfileFieldsDialogProps, 'open'>) {
  const { boot, reload } = usePeople()
  const { profile, show } = useProfile()
  // Holds just the fields that were typed in. A key that is here with an empty text was emptied,
  // and still wins over the stored one.
  const [typed, setTyped] = useState<FieldTexts>({})
  // what others save meanwhile shows wherever nothing was typed
  const before = startingTexts(fields, profile, boot)
  // The order counts: typed texts have to come last. If somebody else sets team from "A" to "B"
  // while the email is being typed, before and texts both say "B", so the save doesn't put "A"
  // back.
  const texts = { ...before, ...typed }
  const changes = changedTexts(fields, before, texts)
  const saving = useSaving()
  // saveAddress wraps the update and gets the new address, or an empty text when the email isn't
  // among the changes.
  const save = () =>
    saving.save(
      () => saveAddress(changes.email ?? '', () => rpc('people.update', profile.id, changes)),
      profile => {
        show({ profile })
        // Not waited for, so a slow reading of the people doesn't hold the dialog open.
        void reload()
        // a figure is drawn by it
        if ('gender' in changes) raise('vkx:faces')
        toast.success(`${title} saved.`)
        onClose()
      },
    )
  return (
    <DialogForm {...saving} disabled={!Object.keys(changes).length} onSave={save} onClose={onClose}>
      {fields.map(field => (
        <FieldControl
          key={field.key}
          field={field}
          value={texts[field.key] ?? ''}
          onChange={text => setTyped(now => ({ ...now, [field.key]: text }))}
        />
      ))}
    </DialogForm>
  )
}
