/*
 * Offers what can be done with one document, as a row of buttons and a menu for the rarer actions.
 * Which ones appear depends on the document's rights, status, module and file. DocumentActions
 * handles opening, downloading, editing and going to the source; MoreActions handles starring,
 * archiving, new versions and deleting. Changes go through rpc and then report back through
 * onChanged, so the parent has to supply the fresh document.
 */
import { Download, Ellipsis, ExternalLink, Eye, Pencil, X } from 'lucide-react'
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import type { DocumentDetail, DocumentsBoot } from '../../../../model/documents/hub'
import { useApp } from '../../../core/app-context'
import { saveWithFile } from '../../../core/files'
import { downloadFileData, openFileData } from '../../../core/open-file'
import { rpc } from '../../../core/rpc'
import { AskVexoButton } from '../../../ui/ask-vexo-button'
import { Button } from '../../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { FileInput } from '../../../ui/form/file-input'
import { useStep } from '../../../ui/form/use-saving'
import { SortWithVexo } from '../sorting/sort-with-vexo'
import { DeleteDocumentDialog } from './delete-document-dialog'
import { sourcePage } from './source-page'

interface DocumentActionsProps {
  document: DocumentDetail
  boot: DocumentsBoot
  isEditing: boolean
  onEdit(): void
  /**
   * Receives the id returned for the new version, so the parent can move on to it.
   */
  onVersion(id: string): void
  onChanged(): void
  onClose(): void
  onLeave(): void
}

export function DocumentActions(props: DocumentActionsProps) {
  // The props stay whole because MoreActions gets them all, including callbacks that aren't used
  // here.
  const { document, isEditing, onEdit, onLeave } = props
  const { id, title, file, canEdit, module, moduleLabel, status, withdrawn } = document
  const { go, allows } = useApp()
  const { busy, step } = useStep()
  // A withdrawn document gets no way to its source. Otherwise the button also needs a page from
  // sourcePage and the reader's permission for it.
  const source = withdrawn ? undefined : sourcePage(document)
  return (
    <div className="flex flex-wrap items-center gap-2">
      {file && (
        <>
          <Button
            variant="outline"
            disabled={Boolean(busy)}
            onClick={() => step('open', async () => openFileData(await rpc('documents.open', id, false)))}
          >
            <Eye />
            Open
          </Button>
          <Button
            variant="outline"
            disabled={Boolean(busy)}
            onClick={() => step('save', async () => downloadFileData(await rpc('documents.open', id, true)))}
          >
            <Download />
            Download
          </Button>
        </>
      )}
      {canEdit && (
        <Button variant="outline" onClick={onEdit}>
          {isEditing ? <X /> : <Pencil />}
          {isEditing ? 'Cancel' : 'Edit details'}
        </Button>
      )}
      {source && allows(source.page) && (
        <Button
          variant="outline"
          onClick={() => {
            // Leaving comes before navigating, so the parent can finish with this document while
            // it is still on the current page.
            onLeave()
            go(source.page, source.params)
          }}
        >
          <ExternalLink />
          Open in {moduleLabel}
        </Button>
      )}
      {canEdit && module === 'hub' && !withdrawn && (
        <SortWithVexo
          ids={[id]}
          boot={props.boot}
          size="default"
          label={status === 'review' ? 'Sort it' : 'Sort with Vexo'}
          onDone={props.onChanged}
        />
      )}
      <AskVexoButton compact item={{ source: 'documents', id, title, what: 'document' }} />
      {!withdrawn && status !== 'older' && <MoreActions {...props} />}
    </div>
  )
}

/**
 * Rendered only for documents that are neither withdrawn nor older. Starring is open to whoever
 * sees the menu, while versions and archiving need canEdit, and deleting needs canDelete and a
 * status other than review.
 */
function MoreActions({ document, onVersion, onChanged, onClose }: DocumentActionsProps) {
  const { id, title, star, status, canEdit, canDelete } = document
  const { step } = useStep()
  const [isDeleting, setDeleting] = useState(false)
  // Points at the hidden file input, which the New version item clicks to bring up the file
  // picker.
  const input = useRef<HTMLInputElement>(null)
  const isArchived = status === 'archived'

  // Sends the opposite of the current star, so a starred document sends false. Unlike archiving,
  // it leaves the document open.
  const turnStar = () =>
    step('star', async () => {
      await rpc('documents.star', id, !star)
      onChanged()
    })
  // One function serves both directions. For an archived document isArchived is true, so the call
  // sends false and the message is “Back in the list.” The value comes from this render and
  // therefore still describes the state before the call.
  const archive = () =>
    step('archive', async () => {
      await rpc('documents.archive', id, !isArchived)
      toast.success(isArchived ? 'Back in the list.' : 'Archived.')
      onChanged()
      onClose()
    })
  // The file is saved against the current document's id, but the reply carries the id of the
  // newest version. The parent is told to refresh first and is then sent to that id.
  const addVersion = (file: File) =>
    step('version', async () => {
      const { id: newest } = await saveWithFile(file, content => rpc('documents.version', id, content))
      toast.success('New version added.')
      onChanged()
      onVersion(newest)
    })

  // The file input and the delete dialog stand beside the menu, not inside it, because the menu's
  // content goes away once an item is chosen while these two are still needed.
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="ghost" size="icon" aria-label="More actions">
            <Ellipsis />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem onSelect={turnStar}>{star ? 'Unstar' : 'Star'}</DropdownMenuItem>
          {canEdit && (
            <>
              <DropdownMenuItem onSelect={() => input.current?.click()}>New version</DropdownMenuItem>
              <DropdownMenuItem onSelect={archive}>{isArchived ? 'Unarchive' : 'Archive'}</DropdownMenuItem>
            </>
          )}
          {canDelete && status !== 'review' && (
            <>
              <DropdownMenuSeparator />
              <DropdownMenuItem className="text-bad" onSelect={() => setDeleting(true)}>
                Delete…
              </DropdownMenuItem>
            </>
          )}
        </DropdownMenuContent>
      </DropdownMenu>
      <FileInput ref={input} hidden onPick={([file]) => addVersion(file)} />
      <DeleteDocumentDialog
        open={isDeleting}
        title={title}
        onClose={() => setDeleting(false)}
        onRemove={reason => rpc('documents.delete', id, reason)}
        onRemoved={() => {
          // By now the form has already closed the dialog. The onClose called here is the one from
          // the props, which closes the document itself, since it no longer exists.
          toast.success('Deleted.')
          onChanged()
          onClose()
        }}
      />
    </>
  )
}
