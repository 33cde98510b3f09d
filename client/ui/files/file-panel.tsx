/*
 * Lays out one opened file: a header with its name, size and extension, and below it the content
 * in a scrolling region. The content hook moves through loading, failed and ready, and exactly one
 * of the three is drawn below. The header's download button and the one offered inside the content
 * share one function.
 */
import { Download, FileText } from 'lucide-react'
import { extensionOf } from '../../core/file-names'
import { downloadFile, type FileStep, type OpenedFile } from '../../core/open-file'
import { fileSizeText } from '../../core/sizes'
import { Button } from '../button'
import { ScrollRegion } from '../scroll-region'
import { SheetTitle } from '../sheet'
import { FileContent } from './file-content'
import { useFileContent } from './use-file-content'
import { ViewerBusy } from './viewer-busy'
import { NOT_OPENED, ViewerNote } from './viewer-note'

/** One file: its name, ways to take it along, and what is in it. */
export function FilePanel({ file, more }: { file: OpenedFile; more?: FileStep }) {
  const content = useFileContent(file)
  // Saves the fetched copy if there is one, else the file's own link, so a file that failed to
  // open here can still be tried. While loading, the header's button is disabled.
  const download = () => downloadFile({ name: file.name, url: content.url ?? file.url })
  // Joined with a dot once empty ones are dropped, so a name without an extension leaves no stray
  // dot.
  const facts = [fileSizeText(file.size), extensionOf(file.name).toUpperCase()]

  return (
    <>
      <header className="flex shrink-0 items-center gap-3 border-line border-b py-3 pr-14 pl-4 sm:pl-5">
        <span className="grid size-9 shrink-0 place-items-center rounded-md bg-surface text-muted">
          <FileText className="size-4.5" aria-hidden="true" />
        </span>
        <div className="min-w-0 grow">
          <SheetTitle className="wrap-anywhere line-clamp-2 text-reading">{file.name}</SheetTitle>
          <p className="num text-muted text-xs">{facts.filter(Boolean).join(' · ')}</p>
        </div>
        {more && (
          <Button variant="ghost" size="sm" className="max-sm:hidden" onClick={more.onClick}>
            {more.label}
          </Button>
        )}
        <Button variant="outline" size="sm" disabled={content.state === 'loading'} onClick={download}>
          <Download />
          <span className="max-sm:sr-only">Download</span>
        </Button>
      </header>
      <ScrollRegion
        aria-label="What's in it"
        className="flex min-h-0 grow flex-col overscroll-contain rounded-none bg-surface"
      >
        {content.state === 'loading' && <ViewerBusy>Opening {file.name}…</ViewerBusy>}
        {content.state === 'failed' && <ViewerNote role="alert">{NOT_OPENED}</ViewerNote>}
        {content.state === 'ready' && (
          <FileContent name={file.name} blob={content.blob} url={content.url} onDownload={download} />
        )}
      </ScrollRegion>
    </>
  )
}
