import { useState } from 'react'
import { LONGEST_TITLE } from '../../../model/documents/document'
import { rpc } from '../../core/rpc'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { ChangeForm } from './change-form'
import type { FileDialogProps } from './move-record-file-dialog'

export function RenameRecordFileDialog({ file, open, onClose, onDone }: FileDialogProps<() => void>) {
  const [text, setText] = useState(file.title)
  const title = text.trim()
  const { busy, step } = useStep()
  const rename = () =>
    step('rename', async () => {
      await rpc('documents.save', { id: file.id, title })
      onDone()
    })
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Rename"
      desc="The file stays as it is. The change is kept in its history."
    >
      <ChangeForm
        label="Save"
        busy={Boolean(busy)}
        ready={Boolean(title) && title !== file.title}
        onSave={rename}
        onClose={onClose}
      >
        <Field label="Title">
          <FormInput value={text} onChange={setText} maxLength={LONGEST_TITLE} autoFocus />
        </Field>
      </ChangeForm>
    </FormModal>
  )
}
