/*
 * Edits a lead's contact details in a dialog. The form works on its own copy, sends all of it on
 * save, then closes and reloads the leads. If the service returns an undo token, the message after
 * saving offers to take the change back.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { Lead } from '../../../../model/leads/lead'
import type { LeadContact } from '../../../../model/leads/methods'
import { rpc } from '../../../core/rpc'
import { DialogForm } from '../../../ui/form/dialog-form'
import { errorMessage } from '../../../ui/form/error-message'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'
import { useSaving } from '../../../ui/form/use-saving'
import { useLeads } from '../../data/leads-data'

interface EditContactProps {
  lead: Lead
  onClose(): void
}

export const EditContactDialog = ({ open, ...props }: EditContactProps & { open: boolean }) => (
  <FormModal
    open={open}
    onClose={props.onClose}
    size="md"
    title="Edit contact details"
    desc="Calls and messages go to these. A phone or email another lead already has is refused."
  >
    <ContactForm {...props} />
  </FormModal>
)

/**
 * Drives the order, labels and input types of the form; each key must exist in LeadContact.
 */
const FIELDS: [keyof LeadContact, label: string, type: string][] = [
  ['name', 'Name', 'text'],
  ['phone', 'Phone', 'tel'],
  ['email', 'Email', 'email'],
  ['business', 'Business', 'text'],
  ['page', 'Page', 'url'],
  ['website', 'Website', 'url'],
]

function ContactForm({ lead, onClose }: EditContactProps) {
  const { reload } = useLeads()
  // Copied from the lead on the first render alone, so a reload of the leads doesn't overwrite
  // what is being typed.
  const [contact, setContact] = useState<LeadContact>(() => {
    // The lead calls this field biz, the save method business.
    const { name, phone, email, biz: business, page, website } = lead
    return { name, phone, email, business, page, website }
  })
  const saving = useSaving()

  // Runs from the message after the form has closed, so a failure is told in another message.
  const takeBack = async (token: string) => {
    try {
      await rpc('legacy:apiUndo', token)
      toast('Undone.')
      void reload()
    } catch (failure) {
      toast.error(`Could not undo: ${errorMessage(failure)}`)
    }
  }
  // Nothing is announced when the service says the details are the same, though the dialog still
  // closes. Without an undo token the message has no button.
  const save = () =>
    saving.save(
      () => rpc('leads.contact.save', lead.id, contact),
      ({ same, undo }) => {
        onClose()
        void reload()
        if (same) return
        toast('Details saved. The history keeps what they were.', {
          duration: 8000,
          ...(undo && { action: { label: 'Undo', onClick: () => void takeBack(undo) } }),
        })
      },
    )
  // A name of spaces counts as empty and blocks saving; the other fields may be blank.
  return (
    <DialogForm {...saving} disabled={!contact.name.trim()} onSave={save} onClose={onClose}>
      {FIELDS.map(([key, label, type]) => (
        <Field key={key} label={label}>
          <FormInput
            type={type}
            value={contact[key]}
            onChange={value => setContact({ ...contact, [key]: value })}
          />
        </Field>
      ))}
    </DialogForm>
  )
}
