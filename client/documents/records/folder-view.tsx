import { ChevronLeft, ChevronRight } from 'lucide-react'
import { folderIndex, inFolder, type RecordFile, type RecordFolder } from '../../../model/documents/records'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { Card, Row } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { EmptyState } from '../../ui/states'
import { FolderIcon } from './folder-icon'
import { RecordFileList } from './record-file-list'
import { topFolders } from './records-card'
import { useRecords } from './use-records'

const RECENT = 8

/** What lies in the open folder, or in the whole record. */
export function FolderView({ wide }: { wide: boolean }) {
  const { records, folder } = useRecords()
  const inView = folder
    ? records.items.filter(file => inFolder(file, folder.key, records.folders))
    : records.items
  return (
    <section>
      <header className="mb-4">
        {folder && !wide && <LevelAbove folder={folder} />}
        <div className="flex flex-wrap items-baseline gap-x-2">
          {folder && wide && <Trail folder={folder} />}
          <h2 className="font-semibold text-lg">{folder?.label ?? 'All documents'}</h2>
          <span className="num text-muted text-sm">{inView.length}</span>
        </div>
        {folder?.hint && <p className="text-compact text-muted">{folder.hint}</p>}
      </header>
      {!folder && (wide ? <AllDocuments /> : <FolderRows />)}
      {folder && !folder.parent && <TopFolder folder={folder} files={inView} wide={wide} />}
      {folder?.parent && <Subfolder folder={folder} files={inView} />}
    </section>
  )
}

/** The way up on small screens. */
function LevelAbove({ folder }: { folder: RecordFolder }) {
  const { records, select } = useRecords()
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

function AllDocuments() {
  const { records } = useRecords()
  return records.total ? <RecordFileList files={records.items} paths /> : <EmptyRecord />
}

/** Where a phone begins: the folders, then what came in last. */
function FolderRows() {
  const { records, select } = useRecords()
  return (
    <>
      <Card>
        {topFolders(records.folders).map(folder => (
          <Row key={folder.key} onClick={() => select(folder.key)}>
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
              <span className="block truncate text-compact text-muted">{folder.hint}</span>
            </span>
            <FolderCount folder={folder} />
          </Row>
        ))}
      </Card>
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

interface FolderProps {
  folder: RecordFolder
  files: RecordFile[]
}

function TopFolder({ folder, files, wide }: FolderProps & { wide: boolean }) {
  const { records, select } = useRecords()
  const subs = folderIndex(records.folders).subs(folder.key)
  const filedIn = (key: string) => files.filter(file => file.folder === key)
  const direct = filedIn(folder.key)
  return (
    <div className="grid gap-6">
      {subs.length > 0 && (wide ? <SubfolderPills subs={subs} /> : <SubfolderRows subs={subs} />)}
      {direct.length > 0 && <RecordFileList files={direct} />}
      {wide &&
        subs
          .filter(sub => filedIn(sub.key).length)
          .map(sub => (
            <section key={sub.key}>
              <h3 className="mb-2">
                <button
                  type="button"
                  onClick={() => select(sub.key)}
                  className="hit inline-flex items-center gap-1.5 font-medium text-sm underline-offset-4 hover:underline"
                >
                  {sub.label}
                  <span className="num text-muted">{filedIn(sub.key).length}</span>
                  <ChevronRight className="size-3.5 text-faint" aria-hidden="true" />
                </button>
              </h3>
              <RecordFileList files={filedIn(sub.key)} />
            </section>
          ))}
      {!files.length && (
        <EmptyFolder title={`Nothing in ${folder.label} yet`} papers="Papers of these kinds" />
      )}
    </div>
  )
}

function SubfolderRows({ subs }: { subs: RecordFolder[] }) {
  const { select } = useRecords()
  return (
    <Card>
      {subs.map(sub => (
        <Row key={sub.key} onClick={() => select(sub.key)}>
          <FolderIcon folder={sub} />
          <span className="min-w-0 grow text-sm">{sub.label}</span>
          <FolderCount folder={sub} />
        </Row>
      ))}
    </Card>
  )
}

function FolderCount({ folder: { count } }: { folder: RecordFolder }) {
  return (
    <>
      <span className="num text-compact text-muted">{count || ''}</span>
      <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
    </>
  )
}

function SubfolderPills({ subs }: { subs: RecordFolder[] }) {
  const { select } = useRecords()
  return (
    <div className="flex flex-wrap gap-2">
      {subs.map(({ key, label, count }) => (
        <button
          key={key}
          type="button"
          onClick={() => select(key)}
          className="hit flex h-8 items-center gap-1.5 rounded-full border border-line-strong px-3 text-compact transition-colors hover:bg-hover"
        >
          {label}
          {count > 0 && <span className="num text-muted">{count}</span>}
        </button>
      ))}
    </div>
  )
}

function Subfolder({ folder: { label, hint }, files }: FolderProps) {
  if (files.length) return <RecordFileList files={files} />
  return <EmptyFolder title={`No ${label.toLowerCase()} yet`} papers={hint ?? 'Papers of this kind'} />
}

function EmptyFolder({ title, papers }: { title: string; papers: string }) {
  const { addFile } = useRecords()
  return (
    <EmptyState
      compact
      title={title}
      body={`${papers} land here by themselves.`}
      action={
        addFile && (
          <Button variant="outline" onClick={addFile}>
            Add a file
          </Button>
        )
      }
    />
  )
}

function EmptyRecord() {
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
