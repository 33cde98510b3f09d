/*
 * Shows one person's record, with folders, search and the dialogs that change it. The page loads
 * the record and holds the selected folder, the query and the open dialog, then shares the record
 * and the actions with its parts through `RecordsContext`. Changes made in a dialog come back as a
 * reload, and an added file also selects its folder. While the query has text, the results take
 * the place of the folder view.
 */
import { FolderCog, Upload } from 'lucide-react'
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import { folderIndex, LARGEST_RECORD_FILE, type PersonRecords } from '../../../model/documents/records'
import { firstName } from '../../../model/names'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useBackLayer } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { FileInput } from '../../ui/form/file-input'
import { Page } from '../../ui/page'
import { BackButton, PageHeader } from '../../ui/page-header'
import { useHasRoom } from '../../ui/page-room'
import { RecordTitle } from '../../ui/record-title'
import { SectionSkeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { DOCUMENT_FILE_TYPES } from '../file-types'
import { FolderTree } from './folder-tree'
import { FolderView } from './folder-view'
import { type OpenedDialog, RecordDialog } from './record-dialog'
import { RecordSearch, SearchResults } from './record-search'
import { RecordsContext } from './use-records'

/** One's own record when nobody is named. */
export function PersonRecordsPage({ params }: PageProps) {
  const { user } = useApp()
  // `OwnPaySlipsPage` passes a folder but no id, so it ends up at the user's own record here.
  const id = params.id || user.id
  // The key remounts the page for another person, so folder, search and dialog don't carry over.
  // `firstFolder` is read only on that mount.
  return <RecordsPage key={id} id={id} firstFolder={params.folder} />
}

/** What most people look for in their record. */
export const OwnPaySlipsPage = (props: PageProps) => (
  <PersonRecordsPage {...props} params={{ folder: 'payslips' }} />
)

/** Everything the company has on paper about somebody. */
function RecordsPage({ id, firstFolder = '' }: { id: string; firstFolder?: string }) {
  const { back } = useApp()
  const isDesktop = useHasRoom('lg')
  const { data: records, error, reload } = useLoaded(() => rpc('records.boot', id))
  const [selected, setSelected] = useState(firstFolder)
  const [search, setSearch] = useState('')
  // One state serves all the dialogs, so at most one is asked for at a time.
  const [dialog, setDialog] = useState<OpenedDialog>()
  const picker = useRef<HTMLInputElement>(null)

  // Only the key is kept in state and the folder is looked up on each render, so a reload brings
  // its new name or count. An empty or unknown key gives undefined, which means all documents. On
  // small screens Back sets the key to the parent's: from `certificates` to `training`, then to
  // ''.
  const folder = folderIndex(records?.folders ?? []).get(selected)
  // Clears the search too, as the results would otherwise go on covering the chosen folder.
  const select = (key = '') => {
    setSelected(key)
    setSearch('')
  }
  // on small screens the folders are steps into the record, and Back is the way out of them
  useBackLayer(!isDesktop && Boolean(folder) && !search, () => setSelected(folder?.parent ?? ''))

  // Stays undefined without the right to upload, and the button in the header and the one in an
  // empty record depend on it.
  const addFile = records?.can.upload ? () => picker.current?.click() : undefined
  const pick = (file: File) => {
    // Checked before the dialog opens, so nobody fills in a form for a file that is too large. A
    // file of exactly the limit passes.
    if (file.size > LARGEST_RECORD_FILE) toast.error('That file is over 20 MB.')
    else setDialog({ what: 'add', file })
  }

  // The error takes over only while there is no record to show. During the first load the search
  // box is already there, with a skeleton below it.
  return (
    <Page width="split">
      <RecordTitle
        t={records && (records.person.self ? 'Your records' : `${records.person.name}'s records`)}
      />
      <PageHeader
        title={titleOf(records)}
        desc={
          records &&
          `${plural(records.total, 'document')}, filed by themselves as they're issued, signed or uploaded.`
        }
        back={<BackButton className="max-sm:hidden" onClick={() => back('people.directory')} />}
        actions={
          records?.can.folders && (
            <Button variant="outline" onClick={() => setDialog({ what: 'folders' })}>
              <FolderCog />
              Folders
            </Button>
          )
        }
        primary={addFile && { icon: Upload, label: 'Add a file', onClick: addFile }}
      />
      <FileInput ref={picker} accept={DOCUMENT_FILE_TYPES} hidden onPick={([file]) => pick(file)} />
      {!records && error ? (
        <ErrorState error={error} retry={reload} />
      ) : (
        <RecordSearch records={records} value={search} onChange={setSearch} />
      )}
      {!records && !error && <SectionSkeleton rows={6} label="Loading the record" className="mt-6" />}
      {records && (
        <RecordsContext
          value={{
            records,
            folder,
            select,
            addFile,
            // The menu of a file calls this with `move`, `rename` or `withdraw`, and the value
            // becomes the kind of dialog.
            change: (what, file) => setDialog({ what, file }),
          }}
        >
          <div className="mt-6 grid gap-x-10 lg:grid-cols-[252px_minmax(0,1fr)]">
            {isDesktop && <FolderTree />}
            <div className="min-w-0">
              {search.trim() ? <SearchResults query={search} /> : <FolderView wide={isDesktop} />}
            </div>
          </div>
          <DialogFor value={dialog}>
            {(shown, open) => (
              <RecordDialog
                dialog={shown}
                open={open}
                onClose={() => setDialog(undefined)}
                onChanged={reload}
                onAdded={select}
              />
            )}
          </DialogFor>
        </RecordsContext>
      )}
    </Page>
  )
}

/**
 * The header uses the first name, while `RecordTitle` above gets the full one.
 */
function titleOf(records?: PersonRecords) {
  if (!records) return 'Records'
  return records.person.self ? 'Your records' : `${firstName(records.person.name)}'s records`
}
