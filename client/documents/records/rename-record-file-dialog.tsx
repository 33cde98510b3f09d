/*
 * Renames one file of a record through a small form that saves the new title and then calls
 * `onDone`.
 */
import { useState } from 'react'
import { LONGEST_TITLE } from '../../../model/documents/document'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import type { FileDialogProps } from './move-record-file-dialog'

export function RenameRecordFileDialog({ file, open, onClose, onDone }: FileDialogProps<() => void>) {
  const [text, setText] = useState(file.title)
  // The trimmed title is what is compared and sent. For a file called Old note, ' Old note '
  // counts as unchanged and leaves the form disabled, as does a blank box.
  const title = text.trim()
  const saving = useSaving()
  // Sends only the id and the title, so no other detail of the document goes along with a rename.
  const rename = () => saving.save(() => rpc('documents.save', { id: file.id, title }), onDone)
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Rename"
      desc="The file stays as it is. The change is kept in its history."
    >
      <DialogForm {...saving} disabled={!title || title === file.title} onSave={rename} onClose={onClose}>
        <Field label="Title">
          <FormInput value={text} onChange={setText} maxLength={LONGEST_TITLE} autoFocus />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
