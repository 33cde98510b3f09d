/*
 * Builds an .xlsx file in memory: the sheets are written as XML texts, which are then zipped into
 * bytes. `workbook` settles the sheet names first, writes the parts that list the sheets, and then
 * adds one part for each sheet, whose cells are drawn by the kind of their value. The parts refer
 * to each other by a sheet's place, counted from 1, and cells refer to `STYLES` by number, so both
 * sides of such a pair have to change together.
 */
import { strToU8, zipSync } from 'fflate'
import { dayNumber, isDay } from '../../model/dates'

export const XLSX = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'

/** A text that is a day, as they travel, becomes a date. */
type Cell = string | number | null

interface Sheet {
  name: string
  rows: Cell[][]
  /** numbers are amounts of money, with two decimals */
  money?: boolean
  /** the rows that stand out, by their place */
  strong?: number[]
  /** in letters; spreadsheets choose them otherwise */
  widths?: number[]
}

/** A spreadsheet of texts, numbers and dates, one sheet after the other; each prints as wide as a page. */
export function workbook(sheets: Sheet[]) {
  const main = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main'
  const links = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
  const packaged = 'http://schemas.openxmlformats.org/package/2006'
  const type = 'application/vnd.openxmlformats-officedocument.spreadsheetml'
  const names = sheetNames(sheets)
  // The number goes into the part's file name, the `sheetId` and the `r…` relationship alike; if
  // they differed, the workbook would point to a sheet that isn't there.
  const each = (draw: (sheet: Sheet, number: number) => string) =>
    sheets.map((sheet, place) => draw(sheet, place + 1)).join('')
  const files: Record<string, string> = {
    '[Content_Types].xml': `<Types xmlns="${packaged}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="${type}.sheet.main+xml"/><Override PartName="/xl/styles.xml" ContentType="${type}.styles+xml"/>${each((_sheet, number) => `<Override PartName="/xl/worksheets/sheet${number}.xml" ContentType="${type}.worksheet+xml"/>`)}</Types>`,
    '_rels/.rels': `<Relationships xmlns="${packaged}/relationships"><Relationship Id="r1" Type="${links}/officeDocument" Target="xl/workbook.xml"/></Relationships>`,
    'xl/workbook.xml': `<workbook xmlns="${main}" xmlns:r="${links}"><sheets>${each((_sheet, number) => `<sheet name="${escaped(names[number - 1] ?? '')}" sheetId="${number}" r:id="r${number}"/>`)}</sheets></workbook>`,
    'xl/_rels/workbook.xml.rels': `<Relationships xmlns="${packaged}/relationships">${each((_sheet, number) => `<Relationship Id="r${number}" Type="${links}/worksheet" Target="worksheets/sheet${number}.xml"/>`)}<Relationship Id="styles" Type="${links}/styles" Target="styles.xml"/></Relationships>`,
    'xl/styles.xml': `<styleSheet xmlns="${main}">${STYLES}</styleSheet>`,
  }
  // The format fixes the order inside a worksheet: properties, columns, rows, page setup. Without
  // `fitToPage` the page setup's fit to one page's width has no effect.
  for (const [place, sheet] of sheets.entries())
    files[`xl/worksheets/sheet${place + 1}.xml`] =
      `<worksheet xmlns="${main}"><sheetPr><pageSetUpPr fitToPage="1"/></sheetPr>${columnsOf(sheet)}<sheetData>${rowsOf(sheet)}</sheetData>${pageOf(sheet)}</worksheet>`
  return zipSync(
    Object.fromEntries(
      Object.entries(files).map(([name, text]) => [
        name,
        strToU8(`<?xml version="1.0" encoding="UTF-8" standalone="yes"?>${text}`),
      ]),
    ),
  )
}

/** Plain, strong, money, strong money, date, strong date: in this order they are told by number. */
const [MONEY, DATE] = [2, 4]
/**
 * Each of three number formats comes with the plain and then the strong font, so a cell's style is
 * the font plus 0, `MONEY` or `DATE`: strong money is 1 + 2 = 3, a strong date 1 + 4 = 5. Another
 * order here would change the look of cells without any error.
 */
const STYLES =
  '<numFmts count="1"><numFmt numFmtId="164" formatCode="d mmm yyyy"/></numFmts>' +
  '<fonts count="2"><font><sz val="11"/><name val="Calibri"/></font><font><b/><sz val="11"/><name val="Calibri"/></font></fonts>' +
  '<fills count="2"><fill><patternFill patternType="none"/></fill><fill><patternFill patternType="gray125"/></fill></fills>' +
  '<borders count="1"><border><left/><right/><top/><bottom/><diagonal/></border></borders>' +
  '<cellStyleXfs count="1"><xf numFmtId="0" fontId="0" fillId="0" borderId="0"/></cellStyleXfs>' +
  `<cellXfs count="6">${[0, 4, 164]
    .flatMap(format =>
      [0, 1].map(
        font =>
          `<xf numFmtId="${format}" fontId="${font}" fillId="0" borderId="0" xfId="0" applyNumberFormat="1" applyFont="1" applyAlignment="1"><alignment${format === 164 ? ' horizontal="left"' : ''}/></xf>`,
      ),
    )
    .join('')}</cellXfs><cellStyles count="1"><cellStyle name="Normal" xfId="0" builtinId="0"/></cellStyles>`

/**
 * Columns count from 1 here. Without widths the element is left out altogether, as the format
 * allows no empty `cols`.
 */
const columnsOf = ({ widths = [] }: Sheet) =>
  widths.length
    ? `<cols>${widths.map((width, place) => `<col min="${place + 1}" max="${place + 1}" width="${width}" customWidth="1"/>`).join('')}</cols>`
    : ''

/** A4, on its side where it has many columns. */
const pageOf = ({ rows }: Sheet) =>
  `<pageSetup paperSize="9" orientation="${rows.some(cells => cells.length > WIDE) ? 'landscape' : 'portrait'}" fitToWidth="1" fitToHeight="0"/>`
/**
 * Five columns still stand upright; a single row with six turns the whole sheet.
 */
const WIDE = 5

function rowsOf({ rows, money, strong = [] }: Sheet) {
  // These places count from 0, as in `rows`, while the row numbers written below count from 1.
  const standOut = new Set(strong)
  return rows
    .map((cells, row) => {
      const font = standOut.has(row) ? 1 : 0
      // Only numbers get `MONEY`. A text keeps 0 or 1, so that `cellAt` can still add `DATE` to
      // it: 2 + 4 would point past the six styles.
      const drawn = cells.map((value, column) =>
        cellAt(
          `${columnName(column)}${row + 1}`,
          value,
          font + (money && typeof value === 'number' ? MONEY : 0),
        ),
      )
      return `<row r="${row + 1}">${drawn.join('')}</row>`
    })
    .join('')
}

function cellAt(place: string, value: Cell, style: number) {
  // A gap is fine, as each cell that is written carries its own address.
  if (value === null) return ''
  if (typeof value === 'string' && isDay(value))
    return `<c r="${place}" s="${style + DATE}"><v>${dayNumber(value) + FIRST_DAY}</v></c>`
  // Style 0 is what a cell has anyway, so it isn't written.
  const start = `<c r="${place}"${style ? ` s="${style}"` : ''}`
  return typeof value === 'number'
    ? `${start}><v>${value}</v></c>`
    : `${start} t="inlineStr"><is><t xml:space="preserve">${escaped(value)}</t></is></c>`
}

/** 1 January 1970, as spreadsheets count days. */
const FIRST_DAY = 25_569

/**
 * Letters have no zero, hence the - 1: 25 is Z, 26 gives `columnName(0)` and A, so AA, and 702 is
 * AAA.
 */
const columnName = (at: number): string =>
  (at >= 26 ? columnName(Math.floor(at / 26) - 1) : '') + String.fromCharCode(65 + (at % 26))

/** Spreadsheets open no file in which a sheet's name is longer, holds one of these signs, or comes twice. */
function sheetNames(sheets: Sheet[]) {
  // Kept in lower case, because names that differ only in case count as the same.
  const taken = new Set<string>()
  return sheets.map(({ name }, place) => {
    const short = name.replaceAll(/[[\]:*?/\\]/g, ' ').slice(0, 31)
    // 27 signs, a space and up to three digits stay within the 31 allowed. A second "Pay" in
    // second place becomes "Pay 2".
    const own = taken.has(short.toLowerCase()) ? `${short.slice(0, 27)} ${place + 1}` : short
    taken.add(own.toLowerCase())
    return own
  })
}

/**
 * The ampersand is replaced before the others, or the one in `&lt;` would be escaped again. Quotes
 * matter because sheet names stand in an attribute.
 */
const escaped = (text: string) =>
  text
    // biome-ignore lint/suspicious/noControlCharactersInRegex: a file that holds one doesn't open
    .replaceAll(/[\u0000-\u0008\u000b\u000c\u000e-\u001f]/g, '')
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replaceAll('"', '&quot;')
