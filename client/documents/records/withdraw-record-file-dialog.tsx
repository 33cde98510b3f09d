/*
 * Asks for a reason and withdraws one document from the record, explaining beforehand what becomes
 * of it.
 */
import { rpc } from '../../core/rpc'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import type { FileDialogProps } from './move-record-file-dialog'
import { useRecords } from './use-records'

export function WithdrawRecordFileDialog({ file, open, onClose, onDone }: FileDialogProps<() => void>) {
  // Read from the records context, so the dialog has to be rendered inside it. The right only
  // decides whether the text says where withdrawn papers are found; it doesn't affect the
  // withdrawal.
  const { can } = useRecords().records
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
            {can.folders && ' under Documents, Withdrawn,'} with who withdrew it and why: HR records are kept
            for years.
          </span>
        </>
      }
    >
      <ReasonForm
        hint="For example: the wrong person's scan, or uploaded twice."
        label="Withdraw"
        busyLabel="Withdrawing…"
        destructive
        run={reason => rpc('records.withdraw', file.id, reason)}
        onDone={onDone}
        onClose={onClose}
      />
    </FormModal>
  )
}
