import { isDay, shortDate, todayBd } from '../../../model/dates'
import type { ExportTable, PdfReport } from '../../../model/kernel/methods'
import { upperFirst } from '../../../model/words'
import type { ReadCall } from '../call'
import { companyDetails } from '../company-details'
import { drawHead, openPdf, pdfFile } from './document'
import { drawTable } from './table'

/** The tables of a screen as a document to print or send on: whoever gets it sees whose it is, and of when. */
export async function drawReport(call: ReadCall, { period, subtitle, tables }: PdfReport, title: string) {
  const pdf = openPdf({ title, wide: tables.some(isWide), now: call.now })
  drawHead(pdf, title, [companyDetails(call).name, asRead(period || todayBd(call.now)), subtitle])
  for (const { key, columns, rows } of tables)
    await drawTable(pdf, { heading: wordsOf(key), columns, rows: rows.map(row => row.map(asRead)) })
  return pdfFile(pdf, [title, period].filter(Boolean).join(' '))
}

const asRead = <Cell>(cell: Cell) => (typeof cell === 'string' && isDay(cell) ? shortDate(cell) : cell)

/** "time.leave" reads "Time leave", "days2" reads "Days 2" */
export function wordsOf(name: string) {
  return upperFirst(
    name
      .replace(/([a-z])([A-Z\d])/g, '$1 $2')
      .replace(/[\W_]+/g, ' ')
      .trim()
      .toLowerCase(),
  )
}

/** About how many letters of a table's size fit across an upright page. */
const UPRIGHT = 105
const LONG_TEXT = 40

function isWide({ columns, rows }: ExportTable) {
  const widths = columns.map((name, index) =>
    Math.min(LONG_TEXT, Math.max(name.length, ...rows.map(row => String(row[index] ?? '').length))),
  )
  return widths.reduce((sum, width) => sum + width + 3, 0) > UPRIGHT
}
