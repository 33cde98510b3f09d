/*
 * Lets somebody edit a person's emergency contacts in a modal and sends the list to the server.
 * The form lays what was typed over the contacts of the profile, drops blank rows, checks that the
 * rest are whole and saves them with people.update. The answer goes to show before the dialog
 * closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { ContactEntry } from '../../../model/people/person'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { ContactFields, contactSlots } from '../contact-fields'
import { useProfile } from './use-profile'

export function EmergencyContactsDialog({ open, onClose }: { open: boolean; onClose(): void }) {
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Emergency contacts"
      desc="Who we call if something happens at work. Two people, ideally."
    >
      <ContactsForm onClose={onClose} />
    </FormModal>
  )
}

function ContactsForm({ onClose }: { onClose(): void }) {
  const { profile, show } = useProfile()
  // Kept by place: a gap means that row wasn't touched here. After typing in the second row alone
  // this is [undefined, entry], so the first still follows the profile. onChange tells them apart
  // by object identity, so untouched entries have to come back as the same objects.
  const [typed, setTyped] = useState<(ContactEntry | undefined)[]>([])
  // what others save meanwhile shows wherever nothing was typed
  const contacts = contactSlots(profile.emergency).map((contact, place) => typed[place] ?? contact)
  // A row with just a relation counts as blank and isn't sent. With no row left the form is
  // disabled, so it can't save an empty list.
  const emergencyContacts = contacts.filter(({ name, phone }) => name.trim() || phone.trim())
  const [missing, setMissing] = useState('')
  const saving = useSaving()
  const save = () => {
    const isWhole = emergencyContacts.every(({ name, phone }) => name.trim() && phone.trim())
    setMissing(isWhole ? '' : 'Give each contact a name and a phone number.')
    if (!isWhole) return
    void saving.save(
      () => rpc('people.update', profile.id, { emergencyContacts }),
      profile => {
        show({ profile })
        toast.success('Emergency contacts saved.')
        onClose()
      },
    )
  }
  return (
    <DialogForm
      {...saving}
      error={missing || saving.error}
      disabled={!emergencyContacts.length}
      onSave={save}
      onClose={onClose}
    >
      <ContactFields
        contacts={contacts}
        onChange={next =>
          setTyped(next.map((contact, place) => (contact === contacts[place] ? typed[place] : contact)))
        }
      />
    </DialogForm>
  )
}
