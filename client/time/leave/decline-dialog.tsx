import { useState } from 'react'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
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
    <>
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
      <DialogFooter>
        <Button variant="outline" onClick={onClose}>
          Cancel
        </Button>
        <Button variant="destructive" disabled={busy || !reason} onClick={() => onDecline(reason)}>
          {busy ? 'Declining…' : 'Decline'}
        </Button>
      </DialogFooter>
    </>
  )
}
