import type { RowTable } from '../../../model/csv'
import { periodText } from '../../../model/dates'
import type { ExportTable } from '../../../model/kernel/methods'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'

interface ExportOptions {
  /** the name of a single table */
  key?: string
  /** as people read it; else it's told from the days or months `from` and `to` */
  period?: string
  from?: string
  to?: string
  subtitle?: string
}

/** Has the service draw a screen's tables as a document, and opens it. */
export async function exportPdf(
  kind: string,
  tables: RowTable | Record<string, RowTable>,
  { key = '', from, to, period = periodOf(from, to), subtitle }: ExportOptions = {},
) {
  const named = Array.isArray(tables) ? { [key]: tables } : tables
  openFileData(
    await rpc('export.pdf', { kind, period, subtitle, tables: Object.entries(named).flatMap(exportTable) }),
  )
}

function periodOf(from?: string, to?: string) {
  if (!to) return undefined
  return from && from !== to ? `${periodText(from)} to ${periodText(to)}` : periodText(to)
}

function exportTable([key, [head, ...rows]]: [string, RowTable]): ExportTable[] {
  if (!head) return []
  const columns = head.map(cell => String(cell ?? ''))
  return [{ key, columns, rows: rows.map(row => row.map(cell => cell ?? null)) }]
}
