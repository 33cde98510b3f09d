/*
 * Picks how to show a file that has already been fetched, going by the blob's type first and by
 * its name for office files. PDFs go to the browser's own viewer in a frame or are drawn page by
 * page, video and audio get the browser's players, and office files get a viewer loaded on demand.
 * What is left ends in a note with a download button.
 */
import { Download, File } from 'lucide-react'
import { lazy, Suspense } from 'react'
import { isAppleMobile } from '../../core/device'
import { extensionOf } from '../../core/file-names'
import { fileSizeText } from '../../core/sizes'
import { Button } from '../button'
import { officeKindOf } from './office/office-kind'
import { PdfPages } from './pdf-pages'
import { useFramePrint } from './use-frame-print'
import { ViewerBusy } from './viewer-busy'
import { ViewerNote } from './viewer-note'

/**
 * Holds for office files alone; PDFs, video and audio are shown at any size.
 */
const LARGEST_READ = 20 * 1024 * 1024

/**
 * A viewer that can't be loaded resolves to the note instead of rejecting, since a rejected lazy
 * import would throw while rendering and take the panel with it.
 */
const OfficeViewer = lazy(() =>
  import('./office/office-viewer').then(
    ({ OfficeViewer }) => ({ default: OfficeViewer }),
    () => ({ default: NotReadable }),
  ),
)

const NotReadable = () => (
  <ViewerNote role="alert">This file couldn't be shown here. Download it to open it.</ViewerNote>
)

interface FileContentProps {
  name: string
  blob: Blob
  /** leads to the blob */
  url: string
  onDownload(): void
}

/** Browsers make a player's controls as wide as what is on screen when they appear: not while the panel slides in. */
const SETTLES = 'transition-[max-width] delay-500 duration-0 starting:max-w-0'

export function FileContent({ name, blob, url, onDownload }: FileContentProps) {
  if (blob.type === 'application/pdf')
    // iPhones say that they show PDFs, but in a frame only the first page
    return navigator.pdfViewerEnabled && !isAppleMobile() ? (
      <PdfFrame name={name} url={url} />
    ) : (
      <PdfPages blob={blob} name={name} />
    )
  // The label gives the player a name for screen readers, as no caption is drawn.
  const player = { controls: true, src: url, 'aria-label': name }
  if (blob.type.startsWith('video/'))
    return <video {...player} playsInline className={`${SETTLES} m-auto max-h-[75vh] max-w-full`} />
  if (blob.type.startsWith('audio/'))
    return <audio {...player} className={`${SETTLES} m-auto w-full max-w-[min(100%-32px,512px)]`} />
  const kind = officeKindOf(name, blob.type)
  if (kind && blob.size <= LARGEST_READ)
    return (
      <Suspense fallback={<ViewerBusy>Opening {name}…</ViewerBusy>}>
        <OfficeViewer kind={kind} name={name} blob={blob} />
      </Suspense>
    )
  // Reached in two ways: an office file over the limit, where kind is set and the size is told, or
  // a type with no view here, where the reason comes from the name.
  return (
    <ViewerNote
      icon={<File className="size-8 text-faint" aria-hidden="true" />}
      action={
        <Button variant="outline" onClick={onDownload}>
          <Download />
          Download to open it
        </Button>
      }
    >
      {kind ? `${name} is too big to show here (${fileSizeText(blob.size)}).` : whyHidden(name)}
    </ViewerNote>
  )
}

const PdfFrame = ({ name, url }: Pick<FileContentProps, 'name' | 'url'>) => (
  <iframe
    ref={useFramePrint()}
    title={name}
    src={url}
    className="min-h-[70vh] w-full grow border-0 bg-white"
  />
)

/**
 * Goes by the extension alone, and falls back to a general sentence with the file's name.
 */
function whyHidden(name: string) {
  const extension = extensionOf(name)
  if (['ppt', 'pptx', 'key'].includes(extension)) return "Slides can't be shown inside VexoKX yet."
  if (['doc', 'xls'].includes(extension))
    return "Older Word and Excel files (.doc, .xls) can't be shown inside VexoKX."
  return `${name} can't be shown inside VexoKX.`
}
