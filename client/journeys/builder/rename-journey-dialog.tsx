/*
 * Shows a modal for renaming the journey, open while the builder's panel is 'name'. Typing stays
 * in the form's own state, and the draft is touched on save, just before the panel is cleared.
 */
import { useState } from 'react'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import type { JourneyBuilder } from './use-journey-builder'

export function RenameJourneyDialog({ builder }: { builder: JourneyBuilder }) {
  const { view, show } = builder
  const close = () => show({ panel: '' })
  return (
    <FormModal open={view.panel === 'name'} onClose={close} title="Rename journey">
      <NameForm builder={builder} onClose={close} />
    </FormModal>
  )
}

function NameForm({ builder: { draft, change }, onClose }: { builder: JourneyBuilder; onClose(): void }) {
  // The draft's name only seeds the field on mount; later draft changes don't overwrite what is
  // typed. Saving trims, so " Sales " becomes "Sales", and blanks alone keep the button disabled.
  const [name, setName] = useState(draft.name)
  return (
    <DialogForm
      busy={false}
      error=""
      label="Rename"
      disabled={!name.trim()}
      onClose={onClose}
      onSave={() => {
        change(() => ({ name: name.trim() }))
        onClose()
      }}
    >
      <Field label="Name">
        <FormInput autoFocus value={name} maxLength={80} onChange={setName} />
      </Field>
    </DialogForm>
  )
}
