/*
 * Lists files as rows with their kind, title, known facts and buttons to open, download and remove
 * them. The compliance context gives each row the uploader's name, the rights and the task, while
 * opening and downloading go through the proof helpers. Every row has its own useRemoveFile and
 * renders that hook's dialog inside its list item.
 */
import { Download, X } from 'lucide-react'
import { COMPANY_FILES, type ComplianceFile, canDeleteFile } from '../../../model/compliance/boot'
import { fileKind } from '../../core/file-names'
import { sizeText } from '../../core/sizes'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useCompliance } from '../data/use-compliance'
import { momentDay } from '../kit/moment-day'
import { downloadProof, openProof } from './open-proof'
import { useRemoveFile } from './use-remove-file'

/** A file with all that is known of it. */
function FileRow({ file, withTask = false }: { file: ComplianceFile; withTask?: boolean }) {
  const { boot, nameOf, openTask } = useCompliance()
  const { remove, dialog } = useRemoveFile()
  // Looked up only where the list asks for it. A file whose task is not in boot gets no link, and
  // one filed under COMPANY_FILES is labelled as a company record.
  const task = withTask ? boot.tasks.find(({ id }) => id === file.task) : undefined
  // The file name belongs here only when doc has taken its place as the title. With doc "Trade
  // licence" and name "scan.pdf" the title is "Trade licence" and this line begins with
  // "scan.pdf"; without doc the name is the title and is not said twice.
  const known = [file.doc && file.name, sizeText(file.size), nameOf(file.by), momentDay(file.at)]
  return (
    <li className="flex flex-wrap items-center gap-x-3 gap-y-1 px-3 py-2.5 text-sm">
      <span className="grid h-8 w-11 shrink-0 place-items-center rounded-md bg-surface font-semibold text-2xs text-muted">
        {fileKind(file)}
      </span>
      <span className="min-w-48 grow basis-0">
        <span className="block truncate font-medium">{file.doc || file.name}</span>
        <span className="block text-compact text-muted">{known.filter(Boolean).join(' · ')}</span>
        {task && <LinkButton onClick={() => openTask(task.id, 'docs')}>{task.t}</LinkButton>}
        {withTask && file.task === COMPANY_FILES && 'Company record'}
      </span>
      <span className="ml-auto flex items-center gap-3">
        <Button size="sm" variant="outline" onClick={() => openProof(file)}>
          Open
        </Button>
        <button
          type="button"
          aria-label={`Download ${file.name}`}
          className={ICON_BUTTON}
          onClick={() => downloadProof(file)}
        >
          <Download />
        </button>
        {canDeleteFile(boot, file) && !file.priv && (
          <button
            type="button"
            aria-label={`Remove ${file.name}`}
            className={ICON_BUTTON}
            onClick={() => remove(file)}
          >
            <X />
          </button>
        )}
      </span>
      {dialog}
    </li>
  )
}

/**
 * Rows are keyed by file id, so a dialog that is open in one stays with its file when others come
 * or go.
 */
export const FileRows = ({ files, withTask }: { files: ComplianceFile[]; withTask?: boolean }) => (
  <ul className="divide-y divide-line rounded-lg border border-line bg-card">
    {files.map(file => (
      <FileRow key={file.id} file={file} withTask={withTask ?? false} />
    ))}
  </ul>
)
