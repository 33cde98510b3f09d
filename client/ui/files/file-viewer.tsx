/*
 * Sends an opened file either to the picture viewer or to a side sheet with the file panel. The
 * sheet stays mounted with no file while closed, so it can slide in and out. Both views are keyed
 * by the file's URL, so another file starts with fresh state.
 */
import { useState } from 'react'
import type { FileStep, OpenedFile } from '../../core/open-file'
import { focusPanel } from '../panel-parts'
import { Sheet, SheetContent } from '../sheet'
import { FilePanel } from './file-panel'
import { PictureViewer } from './picture-viewer'

interface FileViewerProps {
  file?: OpenedFile
  /** beside Download; the viewer closes first */
  more?: FileStep
  onClose(): void
}

/** Pictures over the whole page, anything else beside it. */
export function FileViewer({ file, more, onClose }: FileViewerProps) {
  const isPicture = file?.mime.startsWith('image/')
  return (
    <>
      {file && isPicture && <PictureViewer key={file.url} pics={[file]} at={0} onClose={onClose} />}
      <FileSheet file={isPicture ? undefined : file} more={more} onClose={onClose} />
    </>
  )
}

function FileSheet({ file, more, onClose }: FileViewerProps) {
  const shown = useLastShown(file, more)
  // Closes before going on, so the next step doesn't happen under an open sheet.
  const goOn = () => {
    onClose()
    shown.more?.onClick()
  }
  return (
    <Sheet open={Boolean(file)} onOpenChange={open => !open && onClose()}>
      <SheetContent
        halo={false}
        aria-describedby={undefined}
        onOpenAutoFocus={focusPanel}
        className="gap-0 overflow-clip p-0 sm:w-[min(920px,94vw)] sm:max-w-none"
      >
        {shown.file && (
          <FilePanel
            key={shown.file.url}
            file={shown.file}
            more={shown.more && { label: shown.more.label, onClick: goOn }}
          />
        )}
      </SheetContent>
    </Sheet>
  )
}

/** What was shown stays while the sheet slides out. */
function useLastShown(file: OpenedFile | undefined, more: FileStep | undefined) {
  const [last, setLast] = useState({ file, more })
  // Setting state while rendering makes React render again at once; the comparison with the kept
  // file stops this from looping. Files are compared by identity, so an equal copy counts as new.
  if (file && file !== last.file) setLast({ file, more })
  // With no file, the last one and its step are still handed out.
  return file ? { file, more } : last
}
