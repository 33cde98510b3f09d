import { useState } from 'react'
import type { RecordFile } from '../../../model/documents/records'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { ChangeForm } from './change-form'
import { FolderPicker } from './folder-picker'
import { useRecords } from './use-records'

export interface FileDialogProps<Done> {
  file: RecordFile
  open: boolean
  onClose(): void
  onDone: Done
}

export function MoveRecordFileDialog({
  file,
  open,
  onClose,
  onDone,
}: FileDialogProps<(path: string[]) => void>) {
  const { records } = useRecords()
  const [folder, setFolder] = useState(file.folder)
  const { busy, step } = useStep()
  const move = (to: string) => step('move', async () => onDone((await rpc('records.move', file.id, to)).path))
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Move to another folder"
      desc={
        <>
          {file.title}
          <span className="mt-1 block">
            Now in {file.path.join(' › ')}. Only where it sits in the record changes.
          </span>
        </>
      }
    >
      <ChangeForm
        label="Move"
        busy={Boolean(busy)}
        ready={folder !== file.folder}
        aside={
          file.picked && (
            <Button
              variant="ghost"
              className="sm:mr-auto"
              disabled={Boolean(busy)}
              onClick={() => move('auto')}
            >
              Back to where it files itself
            </Button>
          )
        }
        onSave={() => move(folder)}
        onClose={onClose}
      >
        <FolderPicker records={records} value={folder} onChange={setFolder} className="max-h-[52dvh]" />
      </ChangeForm>
    </FormModal>
  )
}
