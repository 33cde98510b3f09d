/*
 * Fetches a file's link once and keeps the bytes as a blob with an object URL of its own, which
 * goes on working when the link it came from no longer does. The effect's cleanup, on a new url or
 * mime and on unmount, aborts the fetch and revokes that URL.
 */
import { useEffect, useState } from 'react'
import type { OpenedFile } from '../../core/open-file'

type Content = { state: 'loading' | 'failed'; url?: undefined } | { state: 'ready'; blob: Blob; url: string }

/** The file's bytes, and a link to them that works as long as they are shown. */
export function useFileContent({ url, mime }: OpenedFile) {
  const [content, setContent] = useState<Content>({ state: 'loading' })
  useEffect(() => {
    const leaving = new AbortController()
    let copy = ''
    fetchFile(url, mime, leaving.signal).then(
      blob => {
        copy = URL.createObjectURL(blob)
        setContent({ state: 'ready', blob, url: copy })
      },
      () => !leaving.signal.aborted && setContent({ state: 'failed' }),
    )
    return () => {
      leaving.abort()
      URL.revokeObjectURL(copy)
    }
  }, [url, mime])
  return content
}

async function fetchFile(url: string, mime: string, signal: AbortSignal) {
  const response = await fetch(url, { signal })
  if (!response.ok) throw new Error(`The file's link answered ${response.status}`)
  const blob = await response.blob()
  // The cleanup may have run by now; throwing here keeps a URL from being made that nothing would
  // revoke.
  signal.throwIfAborted()
  return blob.type ? blob : new Blob([blob], { type: mime })
}
