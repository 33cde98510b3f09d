/*
 * Reads a CSV text or a workbook into named sheets of rows, and gives columns their letters.
 */
import type { Cell } from '../../../../model/kernel/cell-text'
import { type OfficeLimits, soundWorkbook } from '../../../../model/kernel/office-files'
import { parseCsv } from '../../../../model/parse-csv'

export interface Sheet {
  name: string
  rows: Cell[][]
}

/** That are shown. */
export const MAX_SHEET_ROWS = 1_000

/** What a phone reads while somebody waits. */
const LIMITS: OfficeLimits = { bytes: 50 * 1024 * 1024, cells: 1_000_000, rows: MAX_SHEET_ROWS + 1 }

/**
 * CSV gives one sheet, named after the file without its extension. One row more than is shown is
 * asked for, which tells the table that it was cut.
 */
export async function readSheets(name: string, blob: Blob, isCsv: boolean): Promise<Sheet[]> {
  // reading as text drops a byte-order mark
  if (isCsv)
    return [{ name: name.replace(/\.[^.]*$/, ''), rows: parseCsv(await blob.text(), MAX_SHEET_ROWS + 1) }]
  const { default: readWorkbook } = await import('read-excel-file/browser')
  // Comes before the parser, so a workbook beyond the limits fails here instead of filling the
  // memory.
  const sound = soundWorkbook(new Uint8Array(await blob.arrayBuffer()), LIMITS)
  return (await readWorkbook(new Blob([sound]))).map(({ sheet, data }) => ({
    name: sheet,
    rows: data as Cell[][],
  }))
}

/** 0 is A, 26 is AA. */
export function columnLetters(index: number): string {
  // For 27 the last letter is B, and 27 / 26 rounded down, less 1, is 0 for the A before it: AB.
  const last = String.fromCharCode(65 + (index % 26))
  return index < 26 ? last : columnLetters(Math.floor(index / 26) - 1) + last
}
