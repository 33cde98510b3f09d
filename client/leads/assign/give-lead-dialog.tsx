/*
 * Opens a form for handing one lead to one person with an optional note. The modal around it names
 * both, and the form inside keeps the note and sends it through useSaveOwners.
 */
import { useState } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { firstName, givenName } from '../../../model/names'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { OwnerNoteField } from './owner-note-field'
import { useSaveOwners } from './use-save-owners'

interface GiveLeadDialogProps {
  open: boolean
  lead: Lead
  to: { id: string; name: string }
  onClose(): void
}

/** One lead for one person, with a word about it. */
export function GiveLeadDialog({ open, ...form }: GiveLeadDialogProps) {
  // Kept whole as `form`, since GiveForm takes these props without `open`.
  const { lead, to, onClose } = form
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={`Give ${firstName(lead.name)} to ${to.name}`}
      desc={[lead.name, lead.biz].filter(Boolean).join(' · ')}
    >
      <GiveForm {...form} />
    </FormModal>
  )
}

function GiveForm({ lead, to, onClose }: Omit<GiveLeadDialogProps, 'open'>) {
  const saveOwners = useSaveOwners()
  const { busy, error, save } = useSaving()
  const [note, setNote] = useState('')
  // The owners map has one entry, lead id to person id. useSaveOwners shows the new owner at once,
  // and on failure puts the old one back and answers false; then onClose isn't called and the
  // typed note isn't lost.
  const give = () =>
    save(
      () =>
        saveOwners(
          { [lead.id]: to.id },
          note.trim(),
          (_, said) => `${firstName(lead.name)} given to ${to.name}${said ? ', with your note.' : '.'}`,
        ),
      isSaved => isSaved && onClose(),
    )
  return (
    <DialogForm
      busy={busy}
      error={error}
      label={`Give to ${givenName(to.name)}`}
      onSave={give}
      onClose={onClose}
    >
      <OwnerNoteField value={note} onChange={setNote} />
    </DialogForm>
  )
}
