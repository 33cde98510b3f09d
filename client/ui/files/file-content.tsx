import { Download, File } from 'lucide-react'
import { extensionOf } from '../../core/file-names'
import { Button } from '../button'
import { FileNote } from './file-note'
import { PdfPages } from './pdf-pages'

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
    return navigator.pdfViewerEnabled ? (
      <iframe title={name} src={url} className="min-h-[70vh] w-full grow border-0 bg-white" />
    ) : (
      <PdfPages blob={blob} name={name} />
    )
  const player = { controls: true, src: url, 'aria-label': name }
  if (blob.type.startsWith('video/'))
    return <video {...player} playsInline className={`${SETTLES} m-auto max-h-[75vh] max-w-full`} />
  if (blob.type.startsWith('audio/'))
    return <audio {...player} className={`${SETTLES} m-auto w-full max-w-[min(100%-32px,512px)]`} />
  return (
    <FileNote
      icon={<File className="size-8 text-faint" aria-hidden="true" />}
      action={
        <Button variant="outline" onClick={onDownload}>
          <Download />
          Download to open it
        </Button>
      }
    >
      {whyHidden(name)}
    </FileNote>
  )
}

function whyHidden(name: string) {
  const extension = extensionOf(name)
  if (['ppt', 'pptx', 'key'].includes(extension)) return "Slides can't be shown inside VexoKX yet."
  if (['doc', 'xls'].includes(extension))
    return "Older Word and Excel files (.doc, .xls) can't be shown inside VexoKX."
  return `${name} can't be shown inside VexoKX.`
}
