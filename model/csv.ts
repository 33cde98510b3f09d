/** A table as it is handed out: the first row names the columns, an empty row is a blank line. */
export type RowTable = (string | number | null | undefined)[][]

export const csvText = (table: RowTable) => table.map(row => row.map(csvCell).join(',')).join('\r\n')

/** Spreadsheets take a text for UTF-8 only when it begins with this mark. */
export const CSV_MARK = '\uFEFF'

function csvCell(value: RowTable[number][number]) {
  const text = String(value ?? '')
  // spreadsheets run a text that looks like a formula, also behind a tab or in wide signs; a negative number isn't one
  const safe = typeof value === 'string' && /^\s*[=+\-@＝＋－＠]/.test(text) ? `'${text}` : text
  return `"${safe.replaceAll('"', '""')}"`
}
