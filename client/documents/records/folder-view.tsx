/*
 * Shows the heading, count and contents of the open folder, or of the whole record when none is
 * open. It filters the record's files once and uses the result for both the count and OpenFolder.
 * The way back depends on width: a trail of links on wide screens, a single step up on narrow
 * ones. Both change the folder through useRecords, which brings new contents here.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { folderIndex, inFolder, type RecordFolder } from '../../../model/documents/records'
import { LinkButton } from '../../ui/form/link-button'
import { OpenFolder } from './open-folder'
import { useRecords } from './use-records'
import { WholeRecord } from './whole-record'

/** What lies in the open folder, or in the whole record. */
export function FolderView({ wide }: { wide: boolean }) {
  const { records, folder } = useRecords()
  // For a top folder this takes in files of its subfolders too, which OpenFolder then sorts by
  // their own folder.
  const inView = folder
    ? records.items.filter(file => inFolder(file, folder.key, records.folders))
    : records.items
  return (
    <section>
      <header className="mb-4">
        {folder && !wide && <LevelAbove folder={folder} />}
        <div className="flex flex-wrap items-baseline gap-x-2">
          {folder && wide && <Trail folder={folder} />}
          <h2 className="font-semibold text-base">{folder?.label ?? 'All documents'}</h2>
          <span className="num text-muted text-sm">{inView.length}</span>
        </div>
        {folder?.hint && <p className="text-compact text-muted">{folder.hint}</p>}
      </header>
      {folder ? <OpenFolder folder={folder} files={inView} wide={wide} /> : <WholeRecord wide={wide} />}
    </section>
  )
}

/** The way up on small screens. */
function LevelAbove({ folder }: { folder: RecordFolder }) {
  const { records, select } = useRecords()
  // A top folder has nothing above it. The button then reads "All folders" and calls select with
  // undefined, which leads to the whole record.
  const above = folderIndex(records.folders).get(folder.parent)
  return (
    <button
      type="button"
      onClick={() => select(above?.key)}
      className="no-hit -ml-1 flex min-h-11 items-center gap-1 pr-3 text-muted text-sm"
    >
      <ChevronLeft className="size-4" aria-hidden="true" />
      {above?.label ?? 'All folders'}
    </button>
  )
}

function Trail({ folder }: { folder: RecordFolder }) {
  const { records, select } = useRecords()
  // The trail ends before the open folder, whose name follows as the heading. A subfolder gives
  // "All › Pay ›", a top folder just "All ›".
  const above = folderIndex(records.folders).get(folder.parent)
  return (
    <span className="flex items-center gap-1 text-muted text-sm">
      <LinkButton onClick={() => select()}>All</LinkButton>
      <ChevronRight className="size-3.5" aria-hidden="true" />
      {above && (
        <>
          <LinkButton onClick={() => select(above.key)}>{above.label}</LinkButton>
          <ChevronRight className="size-3.5" aria-hidden="true" />
        </>
      )}
    </span>
  )
}
