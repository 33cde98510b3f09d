import { safeFileName } from '../../../model/file-names'
import type { FileData } from '../../../model/kernel/files'
import type { ReportDataset } from '../../../model/money/reports'
import { formatMoney } from '../../../model/money-text'
import type { Poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { drawHead, INK, openPdf, pdfFile, write } from '../../kernel/pdf/document'
import { drawTable } from '../../kernel/pdf/table'
import { workbook, XLSX } from '../../kernel/workbook'
import { type PrintedTable, printedPeriod, printedTables } from './report-tables'

/** A document that takes longer to draw is no use on paper; spreadsheets take far more. */
const MOST_ON_PAPER = 5000
const MOST_IN_SHEET = 60_000

const WIDE = 5

export async function reportPdf(call: ReadCall, dataset: ReportDataset) {
  const { title, company, basis, stamp, extra } = dataset
  const tables = printedTables(call, dataset, MOST_ON_PAPER)
  const pdf = openPdf({ title, wide: tables.some(({ columns }) => columns.length > WIDE), now: call.now })
  const state = extra ? 'Draft – not audited' : ''
  drawHead(pdf, title, [company, printedPeriod(dataset), [basis, state, stamp].filter(Boolean).join(' · ')])
  for (const table of tables) await drawPrinted(pdf, table, tables.length > 1)
  return pdfFile(pdf, fileNameOf(dataset))
}

async function drawPrinted(
  pdf: ReturnType<typeof openPdf>,
  { title, paras = [], columns, rows }: PrintedTable,
  isOneOfSeveral: boolean,
) {
  if (paras.length) {
    write(pdf, 10.5, INK.strong, 'bold').text(title).moveDown(0.4)
    write(pdf, 9, INK.strong)
    for (const text of paras) pdf.text(text).moveDown(0.3)
    pdf.moveDown(0.6)
  }
  if (!columns.length) return
  await drawTable(pdf, {
    ...(isOneOfSeveral && !paras.length && { heading: title }),
    columns,
    rows: rows.map(({ cells, level }) =>
      cells.map((cell, place) =>
        typeof cell === 'number' ? onPaper(cell) : place ? (cell ?? '') : '\u00a0'.repeat(3 * level) + cell,
      ),
    ),
    strong: rows.flatMap(({ strong }, place) => (strong ? [place] : [])),
  })
}

const onPaper = (amount: Poisha) => (amount ? formatMoney(amount).replace('৳', '') : '–')

export function reportWorkbook(call: ReadCall, dataset: ReportDataset): FileData {
  const { title, company, basis, stamp } = dataset
  const about = [title, company, printedPeriod(dataset), basis, stamp].filter(Boolean).map(text => [text])
  const bytes = workbook(
    printedTables(call, dataset, MOST_IN_SHEET).map(table => {
      const head = [...about, ...(table.paras ?? []).map(text => [text]), [], table.columns]
      return {
        name: table.title,
        money: true,
        rows: [
          ...head,
          ...table.rows.map(({ cells }) => cells.map(cell => (typeof cell === 'number' ? cell / 100 : cell))),
        ],
        strong: [
          ...[0, head.length - 1],
          ...table.rows.flatMap(({ strong }, place) => (strong ? [head.length + place] : [])),
        ],
        widths: table.columns.map((_column, place) => (place ? 18 : 44)),
      }
    }),
  )
  return { name: `${fileNameOf(dataset)}.xlsx`, mime: XLSX, b64: Buffer.from(bytes).toString('base64') }
}

const fileNameOf = ({ title, params: { to } }: ReportDataset) => safeFileName(`${title} ${to}`)
