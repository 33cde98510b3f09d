import { useState } from 'react'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'

interface DeclineWithReasonDialogProps {
  open: boolean
  onClose(): void
  onDecline(reason: string): void
  busy: boolean
  title: string
  /** what is declined, in a line */
  what: string
  hint: string
  placeholder: string
}

/** Whoever asked reads why it was declined. */
export function DeclineWithReasonDialog({
  open,
  onClose,
  title,
  what,
  ...form
}: DeclineWithReasonDialogProps) {
  return (
    <FormModal open={open} onClose={onClose} title={title} desc={what}>
      <DeclineForm {...form} onClose={onClose} />
    </FormModal>
  )
}

function DeclineForm({
  onClose,
  onDecline,
  busy,
  hint,
  placeholder,
}: Omit<DeclineWithReasonDialogProps, 'open' | 'title' | 'what'>) {
  const [text, setText] = useState('')
  const reason = text.trim()
  return (
    <DialogForm
      busy={busy}
      error=""
      label="Decline"
      busyLabel="Declining…"
      destructive
      disabled={!reason}
      onSave={() => onDecline(reason)}
      onClose={onClose}
    >
      <Field label="Why" hint={hint}>
        <FormTextArea
          value={text}
          onChange={setText}
          maxLength={300}
          placeholder={placeholder}
          enterKeyHint="done"
          autoFocus
        />
      </Field>
    </DialogForm>
  )
}
