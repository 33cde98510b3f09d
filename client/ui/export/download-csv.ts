import { downloadBlob } from '../../core/open-file'
import type { RowTable } from './row-table'

export function downloadCsv(name: string, table: RowTable) {
  // spreadsheets take a text for UTF-8 only when it begins with this mark
  const file = new Blob(['\uFEFF', csvText(table)], { type: 'text/csv;charset=utf-8' })
  downloadBlob(name.endsWith('.csv') ? name : `${name}.csv`, file)
}

export const csvText = (table: RowTable) => table.map(row => row.map(csvCell).join(',')).join('\r\n')

function csvCell(value: RowTable[number][number]) {
  const text = String(value ?? '')
  // spreadsheets run a text that looks like a formula, also behind a tab or in wide signs; a negative number isn't one
  const safe = typeof value === 'string' && /^\s*[=+\-@＝＋－＠]/.test(text) ? `'${text}` : text
  return `"${safe.replaceAll('"', '""')}"`
}
