/*
 * Asks why a letter request is declined and sends that reason with the request's id. The dialog
 * keeps the typed reason and the state of the saving, and the title names the letter through
 * AskedLetter. DialogForm gets both the saving state and the check on the reason, so Decline is
 * disabled until isReason accepts the text.
 */
import { useState } from 'react'
import type { LetterRequest } from '../../../model/letters/requests'
import { isReason } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { AskedLetter } from './asked-letter'

interface DeclineRequestDialogProps {
  request: LetterRequest
  open: boolean
  onClose(): void
  onDeclined(): void
}

export function DeclineRequestDialog({ request, open, onClose, onDeclined }: DeclineRequestDialogProps) {
  const [reason, setReason] = useState('')
  // busy and error go to DialogForm, so a refused decline is reported inside the dialog, with the
  // typed reason still there.
  const { busy, error, save } = useSaving()
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={
        <>
          Decline <AskedLetter request={request} />
        </>
      }
      desc={`${request.person} is told, with your reason.`}
    >
      <DialogForm
        busy={busy}
        error={error}
        disabled={!isReason(reason)}
        label="Decline"
        busyLabel="Declining…"
        cancel="Back"
        onSave={() =>
          save(
            () => rpc('docs.request.decline', request.id, reason.trim()),
            () => {
              // Runs after the call has gone through. The dialog is closed first, then the parent
              // is told and can refresh its list.
              onClose()
              onDeclined()
            },
          )
        }
        onClose={onClose}
      >
        <Field label="Why">
          <FormTextArea
            autoFocus
            maxLength={1000}
            value={reason}
            onChange={setReason}
            placeholder="Your probation isn't over yet. We can issue it from 1 December."
          />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
