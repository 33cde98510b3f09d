/*
 * Edits the given fields of a profile in a modal and sends just the ones that differ. The form
 * takes its starting texts once, keeps the present texts beside them and works out the difference
 * on each render. After people.update the returned profile is shown, the people are read again and
 * the dialog closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { raise } from '../../core/app-events'
import { rpc } from '../../core/rpc'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DialogForm } from '../dialog-form'
import { usePeople } from '../use-people'
import { FieldControl } from './field-control'
import { changedTexts, startingTexts } from './field-editing'
import type { AnyField } from './profile-texts'
import { useProfile } from './use-profile'

interface FieldsDialogProps {
  open: boolean
  onClose(): void
  /** of the section */
  title: string
  fields: AnyField[]
}

/** Changes one section of a profile. */
export function FieldsDialog({ open, ...form }: FieldsDialogProps) {
  // The note on hidden numbers goes by whether a field is sensitive, not by whether it holds a
  // value.
  return (
    <FormModal
      open={open}
      onClose={form.onClose}
      size="md"
      title={`Edit ${form.title.toLowerCase()}`}
      desc={
        form.fields.some(({ sensitive }) => sensitive) &&
        'Hidden numbers stay as they are unless you type a new one.'
      }
    >
      <FieldsForm {...form} />
    </FormModal>
  )
}

function FieldsForm({ title, fields, onClose }: Omit<FieldsDialogProps, 'open'>) {
  const { boot, reload } = usePeople()
  const { profile, show } = useProfile()
  // The initializer runs at the first render, so a profile that is renewed while the form is open
  // moves neither the starting texts nor those on screen.
  const [before] = useState(() => startingTexts(fields, profile, boot))
  const [texts, setTexts] = useState(before)
  // Typing the starting text again takes a field out of the changes, and with none left saving is
  // disabled.
  const changes = changedTexts(fields, before, texts)
  const saving = useSaving()
  const save = () =>
    saving.save(
      () => rpc('people.update', profile.id, changes),
      profile => {
        show({ profile })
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
          before={before[field.key] ?? ''}
          value={texts[field.key] ?? ''}
          onChange={text => setTexts(now => ({ ...now, [field.key]: text }))}
        />
      ))}
    </DialogForm>
  )
}
