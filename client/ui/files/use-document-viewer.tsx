import { useEffect, useState } from 'react'
import { toast } from 'sonner'
import type { FileData } from '../../../model/kernel/files'
import { errorOr } from '../../core/error-texts'
import { dataToBlob, type FileStep, type OpenedFile } from '../../core/open-file'
import { FileViewer } from './file-viewer'

interface DocumentViewerOptions {
  /** fetches a stored document by its id */
  load(id: string): Promise<FileData>
  /** what leads on from a stored document */
  more?(id: string): FileStep | undefined
}

/** Shows documents that a screen knows by id, or holds already; `viewer` has its place in that screen. */
export function useDocumentViewer({ load, more }: DocumentViewerOptions) {
  const [shown, setShown] = useState<{ file: OpenedFile; id: string }>()
  const [busy, setBusy] = useState('')

  const url = shown?.file.url
  useEffect(() => {
    if (url) return () => URL.revokeObjectURL(url)
  }, [url])

  const show = ({ name, mime, b64 }: FileData, id = '') =>
    setShown({ id, file: { name, mime, url: URL.createObjectURL(dataToBlob({ mime, b64 })) } })

  const open = async (id: string) => {
    setBusy(id)
    try {
      show(await load(id), id)
    } catch (error) {
      toast.error(errorOr(error, "That document didn't open."))
    }
    setBusy(now => (now === id ? '' : now))
  }

  const viewer = (
    <FileViewer
      file={shown?.file}
      more={shown?.id ? more?.(shown.id) : undefined}
      onClose={() => setShown(undefined)}
    />
  )
  return { open, show, busy, viewer }
}
