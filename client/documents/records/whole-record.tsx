/*
 * Shows the documents of a record without choosing a folder. With room for it, that is the full
 * list with paths; otherwise the top folders come first and a short list of files follows. Both
 * layouts read the record from the context and share the same message for an empty one.
 */
import { topFolders } from '../../../model/documents/records'
import { Button } from '../../ui/button'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { EmptyState } from '../../ui/states'
import { FolderIcon } from './folder-icon'
import { FolderRow } from './folder-row'
import { RecordFileList } from './record-file-list'
import { useRecords } from './use-records'

/**
 * How many files the narrow layout lists below the folders.
 */
const RECENT = 8

/** Every document; a phone begins with the folders, then what came in last. */
export function WholeRecord({ wide }: { wide: boolean }) {
  const { records } = useRecords()
  if (wide) return records.total ? <RecordFileList files={records.items} paths /> : <EmptyRecord />
  // The first items are taken as they come: of 20 files, those at 0 to 7 are shown. Nothing is
  // sorted here, so the heading holds only if the record lists its newest first.
  return (
    <>
      <TopFolderRows />
      <div className="mt-8">
        {records.total ? (
          <>
            <h3 className="mb-3 font-semibold text-base">Recently added</h3>
            <RecordFileList files={records.items.slice(0, RECENT)} paths />
          </>
        ) : (
          <EmptyRecord />
        )}
      </div>
    </>
  )
}

function TopFolderRows() {
  const { records } = useRecords()
  return (
    <Card>
      {topFolders(records.folders).map(folder => (
        <FolderRow key={folder.key} folder={folder}>
          <span
            className={mergeClasses(
              'grid size-9 shrink-0 place-items-center rounded-md bg-surface',
              folder.count > 0 && 'bg-violet-soft',
            )}
          >
            <FolderIcon folder={folder} />
          </span>
          <span className="min-w-0 grow">
            <span className="block font-medium text-sm">{folder.label}</span>
            <span className="block text-compact text-muted">{folder.hint}</span>
          </span>
        </FolderRow>
      ))}
    </Card>
  )
}

function EmptyRecord() {
  // Undefined for those who may not upload, and the message then comes without a button.
  const { addFile } = useRecords()
  return (
    <EmptyState
      compact
      title="No documents yet"
      body="Letters, contracts, ID scans, warnings and certificates land here by themselves as they're issued, signed or uploaded."
      action={addFile && <Button onClick={addFile}>Add a file</Button>}
    />
  )
}
