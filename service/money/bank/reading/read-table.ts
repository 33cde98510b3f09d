import { decodeText } from '../../../../model/decode-text'
import { parseCsv } from '../../../../model/parse-csv'
import { readWorkbook } from '../../../documents'
import { refuse } from '../../../kernel/refusal'
import { findHeader, findTitles } from './find-columns'

export const MOST_ROWS = 50_000
export const MOST_COLUMNS = 200
/** Letters in one. Banks write some hundred, and each pattern that reads a cell goes through all of it. */
export const LONGEST_CELL = 2000

/** The cells of a CSV or Excel file as texts; of several sheets the one that looks like a statement. */
export async function readTable(content: Buffer, name: string): Promise<string[][]> {
  const isZip = content[0] === 0x50 && content[1] === 0x4b
  // what portals call Excel is often a web page with a table
  if (
    content.toString('hex', 0, 4) === 'd0cf11e0' ||
    /^\W*<(!doctype|html|table|\?xml)/i.test(decodeText(content.subarray(0, 400)))
  )
    refuse('This is an older Excel file. Open it, save it as .xlsx, and upload that.')
  const rows = isZip ? await sheetRows(content) : parseCsv(decodeText(content), MOST_ROWS + 1)
  if (rows.length > MOST_ROWS) refuse(`${name} has more than 50,000 rows. Upload it in parts.`)
  // no bank has more columns, and each is looked at for what it may mean
  return rows.map(row => row.slice(0, MOST_COLUMNS).map(cell => cell.slice(0, LONGEST_CELL)))
}

async function sheetRows(content: Buffer) {
  const sheets = await readWorkbook(content).catch(() =>
    refuse("This Excel file can't be opened. Download it again, or save it as .xlsx."),
  )
  const tables = sheets.map(({ data }) => data.map(row => row.map(cellText)))
  return tables.find(findTitles) ?? tables.find(rows => findHeader(rows) > 0) ?? tables[0] ?? []
}

/** Of a day with a time, a statement says the day. */
function cellText(cell: unknown) {
  if (cell instanceof Date) return Number.isNaN(cell.getTime()) ? '' : cell.toISOString().slice(0, 10)
  // a sum in a spreadsheet carries digits that nobody sees
  if (typeof cell === 'number') return String(Number(cell.toFixed(4)))
  return cell === null || cell === undefined ? '' : String(cell)
}
