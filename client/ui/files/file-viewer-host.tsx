import { useEffect, useState } from 'react'
import { type FileStep, type OpenedFile, registerFileViewer } from '../../core/open-file'
import { FileViewer } from './file-viewer'

/** Shows what `openFile` is given, over whatever page is open. */
export function FileViewerHost() {
  const [shown, setShown] = useState<{ file: OpenedFile; more?: FileStep }>()
  useEffect(() => registerFileViewer((file, more) => setShown({ file, more })), [])
  return <FileViewer file={shown?.file} more={shown?.more} onClose={() => setShown(undefined)} />
}
