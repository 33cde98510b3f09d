/*
 * Asks why somebody needs a sealed value, sends the reason along with the request, and passes the
 * answer to the caller through onShown. The field does two jobs: its presence opens the dialog,
 * and it names the value to fetch. The value itself isn't kept in any state here.
 */
import { useState } from 'react'
import type { IDENTITY_FIELDS, IdentityKey } from '../../../model/people/profile-fields'
import { isReason, lowerFirst } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { useLingering } from '../../ui/use-lingering'
import { useProfile } from './use-profile'

interface RevealNumberDialogProps {
  /** the one asked for; none keeps it closed */
  field?: (typeof IDENTITY_FIELDS)[number]
  onClose(): void
  /**
   * value is meant for display: for an empty answer it is the words "Not added".
   */
  onShown(key: IdentityKey, value: string): void
}

/** Shows a sealed value to somebody who says why they need it. */
export function RevealNumberDialog({ field, onClose, onShown }: RevealNumberDialogProps) {
  const { profile } = useProfile()
  // open follows field itself, while the title and the form follow this copy, so they needn't go
  // blank the moment field is cleared.
  const shown = useLingering(field)
  return (
    <FormModal
      open={Boolean(field)}
      onClose={onClose}
      title={`Show ${lowerFirst(shown?.label ?? '')}`}
      desc={`For ${profile.name}. Your name, the time and your reason are logged.`}
    >
      {shown && <RevealForm field={shown} onClose={onClose} onShown={onShown} />}
    </FormModal>
  )
}

/**
 * Required makes field certain here; the check on shown above is what allows it.
 */
function RevealForm({ field, onClose, onShown }: Required<RevealNumberDialogProps>) {
  const { profile } = useProfile()
  const [reason, setReason] = useState('')
  const saving = useSaving()
  // onShown and onClose run with a successful answer. After a refusal the form stays, with the
  // reason still in it.
  const reveal = () =>
    saving.save(
      () => rpc('people.reveal', profile.id, field.key, reason),
      ({ value }) => {
        onShown(field.key, value || 'Not added')
        onClose()
      },
    )
  return (
    <DialogForm
      {...saving}
      label="Show"
      busyLabel="Showing…"
      disabled={!isReason(reason)}
      onSave={reveal}
      onClose={onClose}
    >
      <Field label="Why do you need it?">
        <FormInput placeholder="Filing their TDS return" value={reason} onChange={setReason} />
      </Field>
    </DialogForm>
  )
}
