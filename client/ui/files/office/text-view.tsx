/*
 * Shows a text file in a monospaced block, with JSON indented first, and cuts it to its start with
 * a note when it is long.
 */
import { useLoaded } from '../../../core/use-loaded'
import { ViewerBusy } from '../viewer-busy'
import { ViewerNote } from '../viewer-note'
import { indented } from './indented'
import type { OfficeFile } from './office-file'

const MAX_TEXT_CHARS = 400_000

export function TextView({ name, blob }: OfficeFile) {
  // A failed read ends as an empty text, so there is no separate state for errors.
  const { data: text } = useLoaded(() => readText(name, blob).catch(() => ''), [blob], { live: false })
  // An empty file has loaded too, so only undefined means waiting.
  if (text === undefined) return <ViewerBusy>Opening…</ViewerBusy>
  return (
    <>
      <pre className="whitespace-pre-wrap break-words p-5 font-mono text-compact">
        {text.slice(0, MAX_TEXT_CHARS) || ' '}
      </pre>
      {text.length > MAX_TEXT_CHARS && (
        <ViewerNote>Showing the start of the file. Download to see all of it.</ViewerNote>
      )}
    </>
  )
}

async function readText(name: string, blob: Blob) {
  const text = await blob.text()
  // Either sign is enough, as a name may lack the extension and a blob its type.
  return /\.json$/i.test(name) || blob.type === 'application/json' ? indented(text) : text
}
