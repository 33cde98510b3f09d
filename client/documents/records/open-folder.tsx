/*
 * Shows the contents of one folder in the form that suits its level and the screen. A subfolder is
 * a plain list or an empty state. A top folder adds the way into its subfolders, and on wide
 * screens also lists their files in sections. The files arrive already filtered by the caller;
 * here they are only divided by the folder each is in.
 */
import { ChevronRight } from 'lucide-react'
import { folderIndex, type RecordFile, type RecordFolder } from '../../../model/documents/records'
import { Button } from '../../ui/button'
import { Card } from '../../ui/layout'
import { EmptyState } from '../../ui/states'
import { FolderIcon } from './folder-icon'
import { FolderRow } from './folder-row'
import { RecordFileList } from './record-file-list'
import { useRecords } from './use-records'

interface FolderProps {
  folder: RecordFolder
  files: RecordFile[]
}

/** What lies in one folder, and for a top folder the way into those under it. */
export function OpenFolder({ folder, files, wide }: FolderProps & { wide: boolean }) {
  // Having no parent is what makes a top folder, even if nothing lies under it.
  if (!folder.parent) return <TopFolder folder={folder} files={files} wide={wide} />
  if (files.length) return <RecordFileList files={files} />
  return (
    <EmptyFolder
      title={`No ${folder.label.toLowerCase()} yet`}
      papers={folder.hint ?? 'Papers of this kind'}
    />
  )
}

function TopFolder({ folder, files, wide }: FolderProps & { wide: boolean }) {
  const { records, select } = useRecords()
  // All subfolders get a pill or row, empty ones too, so they can be opened before anything is
  // filed there.
  const subs = folderIndex(records.folders).subs(folder.key)
  // Matches the folder itself, not those under it. If "pay" has 1 file and its subfolder
  // "payslips" 4, files holds 5, filedIn("pay") gives 1 and filedIn("payslips") gives 4.
  const filedIn = (key: string) => files.filter(file => file.folder === key)
  // Files lying in the top folder itself come before the sections. On narrow screens they are the
  // only files listed, and those in subfolders are reached through the rows. The empty state looks
  // at all files, so it stays away when just a subfolder has some.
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

/**
 * The narrow form: full-width rows in a card, each opening its subfolder through FolderRow.
 */
function SubfolderRows({ subs }: { subs: RecordFolder[] }) {
  return (
    <Card>
      {subs.map(sub => (
        <FolderRow key={sub.key} folder={sub}>
          <FolderIcon folder={sub} />
          <span className="min-w-0 grow text-sm">{sub.label}</span>
        </FolderRow>
      ))}
    </Card>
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

function EmptyFolder({ title, papers }: { title: string; papers: string }) {
  // Undefined when this person can't add files here, and then the empty state has no button.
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
