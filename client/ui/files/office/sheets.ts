import { type OfficeLimits, soundWorkbook } from '../../../../model/kernel/office-files'
import { parseCsv } from '../../../../model/parse-csv'

type Cell = string | number | boolean | Date | null | undefined

export interface Sheet {
  name: string
  rows: Cell[][]
}

/** That are shown. */
export const MOST_ROWS = 1_000

/** What a phone reads while somebody waits. */
const LIMITS: OfficeLimits = { bytes: 50 * 1024 * 1024, cells: 1_000_000, rows: MOST_ROWS + 1 }

export async function readSheets(name: string, blob: Blob, isCsv: boolean): Promise<Sheet[]> {
  // reading as text drops a byte-order mark
  if (isCsv) return [{ name: name.replace(/\.[^.]*$/, ''), rows: parseCsv(await blob.text(), MOST_ROWS + 1) }]
  const { default: readWorkbook } = await import('read-excel-file/browser')
  const sound = soundWorkbook(new Uint8Array(await blob.arrayBuffer()), LIMITS)
  return (await readWorkbook(new Blob([sound]))).map(({ sheet, data }) => ({
    name: sheet,
    rows: data as Cell[][],
  }))
}

/** 0 is A, 26 is AA. */
export function columnLetters(index: number): string {
  const last = String.fromCharCode(65 + (index % 26))
  return index < 26 ? last : columnLetters(Math.floor(index / 26) - 1) + last
}

export function cellText(cell: Cell) {
  if (cell instanceof Date) return momentText(cell)
  if (typeof cell === 'number') return String(Number(cell.toFixed(6)))
  return typeof cell === 'boolean' ? String(cell).toUpperCase() : (cell ?? '')
}

/**
 * A time alone counts from the first day that spreadsheets know, in 1899. They keep times as fractions of a day, which
 * come out a hair early: 09:30 as 09:29:59.999.
 */
function momentText(written: Date) {
  if (Number.isNaN(written.getTime())) return ''
  const moment = new Date(Math.round(written.getTime() / 1000) * 1000)
  const [day = '', time = ''] = moment.toISOString().slice(0, 16).split('T')
  if (moment.getUTCFullYear() < 1901) return time
  return time === '00:00' ? day : `${day} ${time}`
}
