/*
 * Moves a file to another folder of its record, or gives the choice of folder back to the server.
 * Both ways go through one call and one saving state, so they share the busy display and can't be
 * started side by side from the form. The new path goes to onDone, and closing is left to the
 * caller.
 */
import { useState } from 'react'
import type { RecordFile } from '../../../model/documents/records'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { FolderPicker } from './folder-picker'
import { useRecords } from './use-records'

/**
 * Each dialog sets the type of onDone for itself; this one hands over the labels of the new path.
 */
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
  // Starts at the present folder, which also keeps "Move" disabled until another is chosen.
  const [folder, setFolder] = useState(file.folder)
  const saving = useSaving()
  // Takes a folder key or the word 'auto', which has the server place the file. That way back is
  // offered just for files marked as picked.
  const move = (to: string) =>
    saving.save(
      () => rpc('records.move', file.id, to),
      ({ path }) => onDone(path),
    )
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
      <DialogForm
        {...saving}
        label="Move"
        busyLabel="Moving…"
        disabled={folder === file.folder}
        aside={
          file.picked && (
            <Button
              variant="ghost"
              className="sm:mr-auto"
              disabled={saving.busy}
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
      </DialogForm>
    </FormModal>
  )
}
