/*
 * Shows a stored document inside a page when it is a PDF or picture of moderate size, and a short
 * note otherwise. The type and size are judged from the document's details first, so nothing is
 * fetched that wouldn't be shown. The hook then fetches the content and owns the object URL made
 * for it.
 */
import { FileText } from 'lucide-react'
import { useEffect, useState } from 'react'
import type { DocumentDetail } from '../../../model/documents/hub'
import { dataToBlob } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { fileSizeText } from '../../core/sizes'
import { ScrollRegion } from '../scroll-region'
import { PdfPages } from './pdf-pages'
import { ViewerBusy } from './viewer-busy'

/**
 * In bytes, 12 MiB; a file of exactly this size still shows.
 */
const LARGEST = 12 * 1024 * 1024

type PreviewedDocument = Pick<DocumentDetail, 'id' | 'title' | 'file'>

/** PDFs and pictures show at once; other files are opened or saved. */
export function DocumentPreview({ document: { id, title, file } }: { document: PreviewedDocument }) {
  const isShown = Boolean(file && /^(application\/pdf|image\/)/.test(file.mime) && file.size <= LARGEST)
  // Hooks must run on each render, so an empty id stands for nothing to fetch.
  const content = useContent(isShown ? id : '')
  if (!file) return null
  // Undefined means still on its way; null, after a failure, falls through to the note below.
  if (isShown && content === undefined)
    return (
      <div className="h-[52vh] rounded-lg border border-line bg-surface">
        <ViewerBusy>Opening the document…</ViewerBusy>
      </div>
    )
  if (!content)
    return (
      <p className="flex items-center gap-3 rounded-lg border border-line-strong border-dashed px-4 py-5 text-muted text-sm">
        <FileText className="size-5 shrink-0" strokeWidth={1.6} aria-hidden="true" />
        <span>
          {file.name} · {fileSizeText(file.size)}. Open it full screen, or download it.
        </span>
      </p>
    )
  return (
    <ScrollRegion aria-label={title} className="h-[52vh] rounded-lg border border-line bg-surface">
      {file.mime === 'application/pdf' ? (
        <PdfPages blob={content.blob} name={title} />
      ) : (
        <img src={content.url} alt={title} className="mx-auto h-full object-contain" />
      )}
    </ScrollRegion>
  )
}

/** Nothing until it is there; `null` when it doesn't come. */
function useContent(id: string) {
  const [content, setContent] = useState<{ blob: Blob; url: string } | null>()
  useEffect(() => {
    if (!id) return
    // Belongs to this run of the effect, so its cleanup revokes the URL that this run made and no
    // other.
    let url = ''
    let isLeft = false
    rpc('documents.open', id, false).then(
      file => {
        // Leaving before the answer came has already run the cleanup, so a URL made now would
        // never be revoked.
        if (isLeft) return
        const blob = dataToBlob(file)
        url = URL.createObjectURL(blob)
        setContent({ blob, url })
      },
      () => isLeft || setContent(null),
    )
    return () => {
      isLeft = true
      URL.revokeObjectURL(url)
    }
  }, [id])
  return content
}
