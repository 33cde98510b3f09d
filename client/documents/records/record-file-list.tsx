/*
 * Lists files of a record as rows in a card, for search results and the whole record alike. A row
 * opens its file in the document viewer from its title and gathers the other actions in a menu.
 * Downloading calls the server from the row itself, while moving, renaming and withdrawing go
 * through the records context to the page, which shows the dialog. The list must therefore be
 * rendered inside that context, or `useRecords` throws.
 */
import { Ellipsis, FileText, Image } from 'lucide-react'
import { shortDate } from '../../../model/dates'
import type { RecordFile } from '../../../model/documents/records'
import { useApp } from '../../core/app-context'
import { downloadFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { useDocumentViewer } from '../../ui/files/use-document-viewer'
import { useStep } from '../../ui/form/use-saving'
import { Card, MetaLine } from '../../ui/layout'
import { Spinner } from '../../ui/spinner'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useRecords } from './use-records'

interface RecordFileListProps {
  files: RecordFile[]
  /** says where each lies, in place of its kind */
  paths?: boolean
}

export function RecordFileList({ files, paths = false }: RecordFileListProps) {
  return (
    <Card>
      <ul>
        {files.map(file => (
          <RecordFileRow key={file.id} file={file} withPath={paths} />
        ))}
      </ul>
    </Card>
  )
}

/**
 * With `withPath`, the pieces ['Training', 'Certificates'] read Training › Certificates in place
 * of the kind. A `hub` file names who added it, a file of another module names that module, and an
 * empty `issued` falls back to `at` for the day.
 */
function RecordFileRow({ file, withPath }: { file: RecordFile; withPath: boolean }) {
  const { id, title, kindLabel, path, module, moduleLabel, by, issued, at } = file
  const { open, busy } = useDocumentViewer()
  const { busy: saving, step } = useStep()
  // Runs in `step` so that `saving` disables the title button meanwhile. The data is asked for
  // only once Download is chosen.
  const download = () => step('download', async () => downloadFileData(await rpc('documents.open', id, true)))
  // The row is `relative` because the title button's `after:inset-0` stretches its click area over
  // the whole row. The hover colour depends on a `data-open` element, so rows without a file don't
  // look clickable.
  return (
    <li className="relative flex items-center gap-3 border-line border-t px-4 py-3 transition-colors first:border-t-0 has-[[data-open]:hover]:bg-hover">
      <FileIcon file={file} busy={Boolean(busy)} />
      <div className="min-w-0 grow">
        {file.file ? (
          <button
            type="button"
            data-open=""
            data-vexo-outside=""
            disabled={Boolean(busy || saving)}
            onClick={() => open(id)}
            className="no-hit wrap-anywhere line-clamp-2 text-left font-medium text-sm after:absolute after:inset-0"
          >
            {title}
          </button>
        ) : (
          <p data-vexo-outside="" className="wrap-anywhere line-clamp-2 font-medium text-sm">
            {title}
          </p>
        )}
        <MetaLine
          items={[
            withPath ? path.join(' › ') : kindLabel,
            module === 'hub' ? by && `Added by ${by}` : `From ${moduleLabel}`,
            <span key="day" className="num">
              {shortDate(issued || at)}
            </span>,
          ]}
        />
      </div>
      <ValidityBadge file={file} />
      <FileMenu file={file} onOpen={() => open(id)} onDownload={download} />
    </li>
  )
}

/** Nothing for those whom the page isn't open to. */
function useOpenInDocuments(id: string) {
  const { allows, go } = useApp()
  // Callers test the result to decide whether to offer the item, then use the same function as its
  // handler.
  return allows('documents.hub') ? () => go('documents.hub', { id }) : undefined
}

function FileIcon({ file: { file }, busy }: { file: RecordFile; busy: boolean }) {
  // Without a file the optional chain gives undefined, so FileText serves for that as well as for
  // types such as application/pdf.
  const Icon = file?.mime.startsWith('image/') ? Image : FileText
  return (
    <span className="grid size-5 shrink-0 place-items-center text-muted">
      {busy ? <Spinner /> : <Icon className="size-5" strokeWidth={1.6} aria-hidden="true" />}
    </span>
  )
}

function ValidityBadge({ file: { validity, expires } }: { file: RecordFile }) {
  // Any validity other than `expired` is shown as a warning with the `expires` date.
  if (!validity) return null
  return validity === 'expired' ? (
    <Badge tone="bad">Expired</Badge>
  ) : (
    <Badge tone="warn">Expires {shortDate(expires)}</Badge>
  )
}

interface FileMenuProps {
  file: RecordFile
  onOpen(): void
  onDownload(): void
}

function FileMenu({ file, onOpen, onDownload }: FileMenuProps) {
  const openInDocuments = useOpenInDocuments(file.id)
  const { change } = useRecords()
  const { title, canMove, canEdit } = file
  // Repeats the conditions of the items below, so that an empty menu isn't offered. An item with a
  // new condition needs it here too.
  if (!file.file && !canMove && !canEdit && !openInDocuments) return null
  // The trigger is `relative` and comes after the title in the row, so it lies above the stretched
  // click area and can be clicked on its own.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        className={`relative ${ICON_BUTTON} max-sm:size-11`}
        aria-label={`More for ${title}`}
      >
        <Ellipsis />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        {file.file && (
          <>
            <DropdownMenuItem onSelect={onOpen}>Open</DropdownMenuItem>
            <DropdownMenuItem onSelect={onDownload}>Download</DropdownMenuItem>
          </>
        )}
        {canMove && <DropdownMenuItem onSelect={() => change('move', file)}>Move to…</DropdownMenuItem>}
        {canEdit && <DropdownMenuItem onSelect={() => change('rename', file)}>Rename…</DropdownMenuItem>}
        {openInDocuments && <DropdownMenuItem onSelect={openInDocuments}>Open in Documents</DropdownMenuItem>}
        {canEdit && (
          <>
            <DropdownMenuSeparator />
            <DropdownMenuItem className="text-bad" onSelect={() => change('withdraw', file)}>
              Withdraw…
            </DropdownMenuItem>
          </>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
