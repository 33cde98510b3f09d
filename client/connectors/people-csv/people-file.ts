/*
 * Reads a chosen file into a header and rows of one-line cells, or rejects with a message that can
 * be shown as it is. The size and type are looked at before anything is read into memory.
 */
import { decodeText } from '../../../model/decode-text'
import { parseCsv } from '../../../model/parse-csv'
import { inOneLine } from '../../../model/words'
import { findHeader } from './columns'

/** A spreadsheet that is being imported. */
export interface PeopleFile {
  name: string
  header: string[]
  rows: string[][]
}

const LARGEST = 2_000_000

/** Rejects with what to do about a file that can't be taken. */
export async function readPeopleFile(file: File): Promise<PeopleFile> {
  if (file.size > LARGEST)
    throw new Error('That file is over 2 MB. Save just the people columns as CSV and try again.')
  // Either the name or the type is enough: people.CSV passes even when the browser gives no type.
  if (!/\.(csv|txt)$/i.test(file.name) && !/csv|text\/plain/.test(file.type))
    throw new Error('Pick a .csv file. In Excel or Google Sheets: File › Download › CSV.')
  const text = decodeText(new Uint8Array(await file.arrayBuffer()))
  const filled = parseCsv(text, LARGEST)
    .map(row => row.map(inOneLine))
    .filter(row => row.some(Boolean))
  // Blank rows are gone before the header is looked for, and totals go after it. Row numbers shown
  // later therefore count the people kept, not the spreadsheet's lines.
  const [header, ...rows] = filled.slice(findHeader(filled)).filter(row => !isTotal(row))
  if (!header || !rows.length) throw new Error('That file has no rows under the header.')
  return { name: file.name, header, rows }
}

/** "Total: 5" below the last person */
const isTotal = (row: string[]) =>
  /^(grand |sub-?)?total\b|^(সর্ব)?মোট(?!\p{M})/iu.test(row.find(Boolean) ?? '') &&
  !row.some(cell => cell.includes('@'))

export const PEOPLE_CSV_TEMPLATE = [
  "Name,Email,What they'll do,Job title,Phone,Start date,Reports to,Employment type",
  'Rahima Khatun,rahima@example.com,Sales,Sales executive,01711000000,2026-11-01,,Full-time',
  '',
].join('\r\n')
