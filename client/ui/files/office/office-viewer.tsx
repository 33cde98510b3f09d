import type { OfficeFile } from './office-file'
import type { OfficeKind } from './office-kind'
import { SpreadsheetView } from './spreadsheet-view'
import { TextView } from './text-view'
import { WordView } from './word-view'

/** A Word file, spreadsheet or text, read in the page itself. */
export function OfficeViewer({ kind, ...file }: OfficeFile & { kind: OfficeKind }) {
  if (kind === 'docx') return <WordView {...file} />
  if (kind === 'text') return <TextView {...file} />
  return <SpreadsheetView {...file} isCsv={kind === 'csv'} />
}
