/*
 * Picks the dialog that was asked for and decides what follows its success. The caller holds which
 * dialog is open and rereads the record; the dialogs do their own saving and report back through
 * onDone. Most successes take the same course: close, confirm with a toast, have the record read
 * again.
 */
import { toast } from 'sonner'
import type { RecordFile } from '../../../model/documents/records'
import { AddRecordFileDialog } from './add-record-file-dialog'
import { MoveRecordFileDialog } from './move-record-file-dialog'
import { RecordFoldersDialog } from './record-folders-dialog'
import { RenameRecordFileDialog } from './rename-record-file-dialog'
import { type FileChange, useRecords } from './use-records'
import { WithdrawRecordFileDialog } from './withdraw-record-file-dialog'

/**
 * The field "what" decides which "file" comes along: a filed document for a change, a browser File
 * for an addition, none for folders.
 */
export type OpenedDialog =
  { what: FileChange; file: RecordFile } | { what: 'add'; file: File } | { what: 'folders' }

interface RecordDialogProps {
  dialog: OpenedDialog
  open: boolean
  onClose(): void
  /** the record is to be read again */
  onChanged(): void
  onAdded(folder: string): void
}

/** The dialogs of a record's page, with what follows when they succeed. */
export function RecordDialog({ dialog, open, onClose, onChanged, onAdded }: RecordDialogProps) {
  const { can } = useRecords().records
  const done = (text: string) => {
    onClose()
    toast.success(text)
    onChanged()
  }
  const shared = { open, onClose }
  // Gets onChanged directly instead of done, so a change there rereads the record without closing
  // the dialog or showing a toast from here.
  if (dialog.what === 'folders') return <RecordFoldersDialog {...shared} onChanged={onChanged} />
  if (dialog.what === 'add')
    return (
      <AddRecordFileDialog
        {...shared}
        file={dialog.file}
        onDone={(path, folder) => {
          // The reread is asked for first, and then the page learns which folder took the file.
          done(`Added to ${path.join(' › ')}`)
          onAdded(folder)
        }}
      />
    )
  const { what, file } = dialog
  if (what === 'move')
    return (
      <MoveRecordFileDialog {...shared} file={file} onDone={path => done(`Moved to ${path.join(' › ')}`)} />
    )
  if (what === 'rename')
    return <RenameRecordFileDialog {...shared} file={file} onDone={() => done('Renamed')} />
  // Whatever is neither a move nor a rename ends here, so a new kind of FileChange needs its own
  // branch above.
  return (
    <WithdrawRecordFileDialog
      {...shared}
      file={file}
      onDone={() =>
        done(
          // they are listed for those alone who answer for the record
          `Withdrawn. It's kept${can.folders ? ' under Documents, Withdrawn' : ', read only'}.`,
        )
      }
    />
  )
}
