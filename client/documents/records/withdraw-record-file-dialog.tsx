import { useState } from 'react'
import { isReason } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { ChangeForm } from './change-form'
import type { FileDialogProps } from './move-record-file-dialog'

export function WithdrawRecordFileDialog({ file, open, onClose, onDone }: FileDialogProps<() => void>) {
  const { allows } = useApp()
  const [text, setText] = useState('')
  const reason = text.trim()
  const { busy, step } = useStep()
  const withdraw = () =>
    step('withdraw', async () => {
      await rpc('records.withdraw', file.id, reason)
      onDone()
    })
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Withdraw this document?"
      desc={
        <>
          {file.title}
          <span className="mt-1 block">
            It leaves this record. A copy is kept, read only,
            {allows('documents.hub') && ' under Documents, Withdrawn,'} with who withdrew it and why: HR
            records are kept for years.
          </span>
        </>
      }
    >
      <ChangeForm
        label="Withdraw"
        destructive
        busy={Boolean(busy)}
        ready={isReason(reason)}
        onSave={withdraw}
        onClose={onClose}
      >
        <Field label="Why" hint="For example: the wrong person's scan, or uploaded twice.">
          <FormTextArea value={text} onChange={setText} maxLength={1000} autoFocus />
        </Field>
      </ChangeForm>
    </FormModal>
  )
}
