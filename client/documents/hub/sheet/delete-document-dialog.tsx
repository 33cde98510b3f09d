/*
 * Asks for a reason before a document is deleted for good. DeleteDocumentDialog supplies the modal
 * and its wording, and DeleteForm holds the reason and runs the removal, while the deletion itself
 * comes from the caller as onRemove.
 */
import { useState } from 'react'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'
import { useSaving } from '../../../ui/form/use-saving'

interface DeleteDocumentDialogProps {
  open: boolean
  title: string
  onClose(): void
  onRemove(reason: string): Promise<unknown>
  onRemoved(): void
}

/**
 * The rest holds just onRemove and onRemoved, which pass straight through to the form.
 */
export const DeleteDocumentDialog = ({ open, title, onClose, ...rest }: DeleteDocumentDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    guard={false}
    title={`Delete “${title}” permanently?`}
    desc="Documents the law says to keep can only be archived. Add a reason for the activity log."
  >
    <DeleteForm {...rest} onClose={onClose} />
  </FormModal>
)

function DeleteForm({
  onClose,
  onRemove,
  onRemoved,
}: Pick<DeleteDocumentDialogProps, 'onClose' | 'onRemove' | 'onRemoved'>) {
  // Judged and sent without outer spaces, so a reason made only of spaces keeps the button
  // disabled.
  const [reason, setReason] = useState('')
  const saving = useSaving()
  return (
    <DialogForm
      {...saving}
      destructive
      label="Delete document"
      busyLabel="Deleting…"
      disabled={!reason.trim()}
      onSave={() =>
        saving.save(
          () => onRemove(reason.trim()),
          () => {
            // The dialog closes first, then the caller reacts. Closing by hand is ignored by the
            // form while saving is busy.
            onClose()
            onRemoved()
          },
        )
      }
      onClose={() => saving.busy || onClose()}
    >
      <Field label="Reason">
        <FormTextArea rows={2} value={reason} onChange={setReason} maxLength={1000} autoFocus />
      </Field>
    </DialogForm>
  )
}
