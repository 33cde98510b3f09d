/*
 * Writes titled tables as a PDF or as a workbook. Both writers take the same Printed value, so
 * callers need not know the format. The type of a cell decides how it looks: numbers are money in
 * poisha, so a count has to come as text. The PDF is drawn table after table into one document,
 * while the workbook gets one sheet for each table.
 */
import { isDay, shortDate } from '../../../model/dates'
import { safeFileName } from '../../../model/file-names'
import type { FileData } from '../../../model/kernel/files'
import { formatMoney } from '../../../model/money-text'
import type { Poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { drawHead, INK, openPdf, pdfFile, write } from '../../kernel/pdf/document'
import { drawTable } from '../../kernel/pdf/table'
import { workbook, XLSX } from '../../kernel/workbook'

/** Tables of the books on their way to an accountant. */
export interface Printed {
  title: string
  /** what stands under it: the company, the period, what the figures rest on */
  about: string[]
  /** of the file */
  name: string
  tables: PrintedTable[]
}

/**
 * A cell belongs to the column at the same place, and the first one holds the row's label. The
 * level indents that label on paper; the workbook does not use it.
 */
export interface PrintedTable {
  title: string
  /** what is said above it */
  paras?: string[]
  columns: string[]
  /** numbers are amounts, and texts like 2027-02-04 are days */
  rows: { cells: (string | Poisha | null)[]; strong: boolean; level: number }[]
}

/**
 * The most columns, label included, that fit a normal page. One wider table makes the whole
 * document wide, because the page is chosen once, on opening.
 */
const WIDE = 5

export async function printedPdf(call: ReadCall, { title, about, name, tables }: Printed) {
  const pdf = openPdf({ title, wide: tables.some(({ columns }) => columns.length > WIDE), now: call.now })
  drawHead(pdf, title, about)
  // Drawn one at a time, since all write into the same document and each has to start where the
  // last one ended.
  for (const table of tables) await drawPrinted(pdf, table, tables.length > 1)
  return pdfFile(pdf, name)
}

async function drawPrinted(
  pdf: ReturnType<typeof openPdf>,
  { title, paras = [], columns, rows }: PrintedTable,
  isOneOfSeveral: boolean,
) {
  // With paragraphs the title is written here, above them, and is then kept from drawTable so that
  // it does not appear twice.
  if (paras.length) {
    write(pdf, 10.5, INK.strong, 'bold').text(title).moveDown(0.4)
    write(pdf, 9, INK.strong)
    for (const text of paras) pdf.text(text).moveDown(0.3)
    pdf.moveDown(0.6)
  }
  // Text without a table ends here, as there are no columns to draw.
  if (!columns.length) return
  // A lone table gets no heading, because the head of the document already shows a title. The
  // first cell is indented by three hard spaces a level, and strong rows are passed on by their
  // places.
  await drawTable(pdf, {
    ...(isOneOfSeveral && !paras.length && { heading: title }),
    columns,
    rows: rows.map(({ cells, level }) =>
      cells.map((cell, place) =>
        typeof cell === 'number'
          ? onPaper(cell)
          : '\u00a0'.repeat(place ? 0 : 3 * level) + (isDay(cell ?? '') ? shortDate(cell) : (cell ?? '')),
      ),
    ),
    strong: rows.flatMap(({ strong }, place) => (strong ? [place] : [])),
  })
}

/**
 * Zero becomes a dash and the currency sign goes. A null never gets here: it stays an empty cell,
 * so nothing and unknown look different.
 */
const onPaper = (amount: Poisha) => (amount ? formatMoney(amount).replace('৳', '') : '–')

export function printedWorkbook({ title, about, name, tables }: Printed): FileData {
  // nothing opens a workbook without a sheet
  const sheets = tables.length ? tables : [{ title, columns: [], rows: [] }]
  const bytes = workbook(
    sheets.map(({ title: sheet, paras = [], columns, rows }) => {
      // Title, notes and paragraphs take a row each, then come an empty row and the column heads.
      // A title with three notes makes six rows, so the column heads stand at place 5 and the
      // first row of figures at place 6.
      const head = [...[title, ...about, ...paras].filter(Boolean).map(text => [text]), [], columns]
      // Amounts are divided by 100, so 12345 poisha stand as 123.45 taka. Places of strong rows
      // count from the top of the sheet and so have to be moved down by the length of the head.
      return {
        name: sheet,
        money: true,
        rows: [
          ...head,
          ...rows.map(({ cells }) => cells.map(cell => (typeof cell === 'number' ? cell / 100 : cell))),
        ],
        strong: [
          ...[0, head.length - 1],
          ...rows.flatMap(({ strong }, place) => (strong ? [head.length + place] : [])),
        ],
        widths: columns.map((column, place) => widthOf([column, ...rows.map(({ cells }) => cells[place])])),
      }
    }),
  )
  return { name: safeFileName(`${name}.xlsx`), mime: XLSX, b64: Buffer.from(bytes).toString('base64') }
}

/** In letters: as wide as what stands in it, but for long texts. */
const widthOf = (cells: (string | Poisha | null | undefined)[]) =>
  cells.reduce<number>(
    (width, cell) => Math.max(width, typeof cell === 'number' ? 18 : Math.min(50, (cell ?? '').length + 2)),
    12,
  )
