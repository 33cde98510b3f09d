/** A table as it is handed out: the first row names the columns, an empty row is a blank line. */
export type RowTable = (string | number | null | undefined)[][]

export const csvText = (table: RowTable) => table.map(row => row.map(csvCell).join(',')).join('\r\n')

/** Spreadsheets take a text for UTF-8 only when it begins with this mark. */
export const CSV_MARK = '\uFEFF'

function csvCell(value: RowTable[number][number]) {
  const text = String(value ?? '')
  // a negative number is none
  const safe = typeof value === 'string' && FORMULA.test(text) ? `'${text}` : text
  return `"${safe.replaceAll('"', '""')}"`
}

/** Spreadsheets run a text that looks like one, also behind a tab or in wide signs: it is written behind an apostrophe. */
const FORMULA = /^\s*[=+\-@＝＋－＠]/

/** As it was before it was written so. */
export const cellText = (text: string) =>
  text.startsWith("'") && FORMULA.test(text.slice(1)) ? text.slice(1) : text
