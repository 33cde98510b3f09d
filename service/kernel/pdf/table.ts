import { setImmediate } from 'node:timers/promises'
import type { ExportTable } from '../../../model/kernel/methods'
import { sumOf } from '../../../model/numbers'
import { refuse } from '../refusal'
import { INK, type Pdf, packPage, roomOf, write } from './document'
import { widthOf, writeAt } from './figures'
import type { Weight } from './fonts'
import { wrapText } from './wrap-text'

interface PdfTable extends Pick<ExportTable, 'columns' | 'rows'> {
  heading?: string
  /** the rows that stand out, by their place */
  strong?: number[]
}

type Cell = ExportTable['rows'][number][number] | undefined

interface Column {
  /** the lines of its name */
  title: string[]
  left: number
  width: number
  isFigures: boolean
}

const SIZE = 8
const LINE = 11
const PAD = 3
const GAP = 12

/** So many lines show any title that is one; all of a longer one, above each page, would leave no room for the rows. */
const MOST_TITLE_LINES = 12

/** Draws a table from where the document stands, over as many pages as it takes; each begins with the header row. */
export async function drawTable(pdf: Pdf, { heading, columns: names, rows, strong = [] }: PdfTable) {
  const texts = rows.map(row => names.map((_, index) => cellText(row[index])))
  const columns = await layOut(pdf, names, rows, texts, strong.length ? 'bold' : 'regular')
  if (pdf.y + 8 * LINE > roomOf(pdf).bottom) pdf.addPage()
  if (heading) write(pdf, 10.5, INK.strong, 'bold').text(heading).moveDown(0.4)
  drawHeader(pdf, columns)
  const standOut = new Set(strong.map(place => texts[place]))
  for await (const row of unhurried(texts)) {
    drawRow(pdf, columns, row, standOut.has(row) ? 'bold' : 'regular')
  }
  pdf.x = roomOf(pdf).left
  pdf.y += 2 * LINE
}

/** Gives other calls of this process their turn between rows, each of which may fill pages. */
async function* unhurried<Row>(rows: Row[]) {
  let began = performance.now()
  for (const row of rows) {
    if (performance.now() - began > TURN) {
      await setImmediate()
      began = performance.now()
    }
    yield row
  }
}

/** Milliseconds */
const TURN = 10

const INDIAN = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 2, signDisplay: 'negative' })

const cellText = (cell: Cell) =>
  typeof cell === 'number' ? INDIAN.format(cell).replace('-', '−') : (cell ?? '')

async function layOut(
  pdf: Pdf,
  names: string[],
  rows: Cell[][],
  texts: string[][],
  weight: Weight,
): Promise<Column[]> {
  const { left, width } = roomOf(pdf)
  write(pdf, SIZE, INK.soft, 'bold')
  const wanted = names.map(name => pdf.widthOfString(name))
  write(pdf, SIZE, INK.strong, weight)
  for await (const row of unhurried(texts))
    for (const [index, text] of row.entries())
      wanted[index] = Math.max(wanted[index] as number, widthOf(pdf, text))

  let next = left
  return shareRoom(wanted, width - GAP * (names.length - 1)).map((width, index) => {
    const title = wrapTitle(pdf, names[index] as string, width)
    const column = { title, left: next, width, isFigures: areFigures(rows, index) }
    next += width + GAP
    return column
  })
}

function wrapTitle(pdf: Pdf, name: string, width: number) {
  write(pdf, SIZE, INK.soft, 'bold')
  const lines = wrapText(pdf, name, width)
  return lines.length > MOST_TITLE_LINES ? [...lines.slice(0, MOST_TITLE_LINES - 1), '…'] : lines
}

/** Where not all fits, the narrow columns keep their width and the widest share what is left. */
function shareRoom(wanted: number[], room: number) {
  const spare = Math.max(0, room - sumOf(wanted)) / wanted.length
  const widths: number[] = []
  let left = room
  const narrowFirst = [...wanted.entries()].sort(([, one], [, other]) => one - other)
  for (const [done, [index, width]] of narrowFirst.entries()) {
    widths[index] = Math.min(width + spare, left / (wanted.length - done))
    left -= widths[index] as number
  }
  return widths
}

/** Numbers, amounts and percentages stand at the right, under each other. */
function areFigures(rows: Cell[][], index: number) {
  const filled = rows.map(row => row[index]).filter(cell => cell != null && !/^[\s–—-]*$/.test(String(cell)))
  return filled.length > 0 && filled.every(cell => typeof cell === 'number' || FIGURE.test(cell as string))
}

/** "−৳1,200", "7.5", "12 %"; a phone number begins with 0 and is none. */
const FIGURE = /^[−-]?(৳\s?)?(?!0\d)[\d,]+(\.\d+)?(\s?%)?$/

function drawHeader(pdf: Pdf, columns: Column[]) {
  write(pdf, SIZE, INK.soft, 'bold')
  const cells = columns.map(({ title }) => title)
  for (let line = 0; line < longest(cells); line++) drawLine(pdf, columns, cells, line)
  drawRule(pdf, INK.soft)
}

function drawRow(pdf: Pdf, columns: Column[], row: string[], weight: Weight) {
  const look = () => write(pdf, SIZE, INK.strong, weight)
  look()
  const cells = columns.map(({ width }, index) => wrapText(pdf, row[index] as string, width))
  const { bottom } = roomOf(pdf)
  const height = longest(cells) * LINE + PAD
  // A row stays on one page, unless it alone would leave half of one empty.
  const turn = () => {
    startPage(pdf, columns)
    look()
  }
  if (pdf.y + Math.min(height, bottom / 2) > bottom) turn()
  for (let line = 0; line < longest(cells); line++) {
    if (pdf.y + LINE > bottom) turn()
    drawLine(pdf, columns, cells, line)
  }
  drawRule(pdf, INK.line)
}

/** Ten thousand rows fill 250; whole pages of nothing but narrow columns would fill the memory. */
const MOST_PAGES = 1000
export const TOO_LONG = 'This is too long for a PDF. Choose a shorter time, or take it as a spreadsheet.'

function startPage(pdf: Pdf, columns: Column[]) {
  if (pdf.bufferedPageRange().count >= MOST_PAGES) refuse(TOO_LONG)
  packPage(pdf)
  pdf.addPage()
  drawHeader(pdf, columns)
}

const longest = (cells: string[][]) => Math.max(...cells.map(lines => lines.length))

function drawLine(pdf: Pdf, columns: Column[], cells: string[][], line: number) {
  const { y } = pdf
  for (const [index, { left, width, isFigures }] of columns.entries()) {
    const text = cells[index]?.[line]
    if (text) writeAt(pdf, text, isFigures ? left + width - widthOf(pdf, text) : left, y)
  }
  pdf.y = y + LINE
}

function drawRule(pdf: Pdf, ink: string) {
  const { left, width } = roomOf(pdf)
  const y = pdf.y + PAD / 2
  pdf
    .moveTo(left, y)
    .lineTo(left + width, y)
    .lineWidth(0.5)
    .stroke(ink)
  pdf.y = y + PAD
}
