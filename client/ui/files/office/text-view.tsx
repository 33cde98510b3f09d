import { useLoaded } from '../../../core/use-loaded'
import { FileLoading } from '../file-loading'
import { FileNote } from '../file-note'
import { indented } from './indented'
import type { OfficeFile } from './office-file'

const LONGEST = 400_000

export function TextView({ name, blob }: OfficeFile) {
  const { data: text } = useLoaded(() => readText(name, blob).catch(() => ''), [blob], { live: false })
  if (text === undefined) return <FileLoading>Opening…</FileLoading>
  return (
    <>
      <pre className="whitespace-pre-wrap break-words p-5 font-mono text-compact">
        {text.slice(0, LONGEST) || ' '}
      </pre>
      {text.length > LONGEST && (
        <FileNote>Showing the start of the file. Download to see all of it.</FileNote>
      )}
    </>
  )
}

async function readText(name: string, blob: Blob) {
  const text = await blob.text()
  return /\.json$/i.test(name) || blob.type === 'application/json' ? indented(text) : text
}
