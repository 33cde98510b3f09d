/*
 * Shows a workbook or CSV file as a table with lettered columns and numbered rows. The view reads
 * the file, showing a busy line until the sheets are there or a note if that failed, and holds
 * which sheet is chosen. Tabs appear only when there is more than one. The table then cuts the
 * sheet to its first rows and columns and says so below if anything was left out.
 */
import { useState } from 'react'
import { cellText } from '../../../../model/kernel/cell-text'
import { useLoaded } from '../../../core/use-loaded'
import { mergeClasses } from '../../merge-classes'
import { ScrollRegion } from '../../scroll-region'
import { Tabs } from '../../tabs'
import { ViewerBusy } from '../viewer-busy'
import { ViewerNote } from '../viewer-note'
import type { OfficeFile } from './office-file'
import { columnLetters, MAX_SHEET_ROWS, readSheets, type Sheet } from './sheets'

/**
 * Together with the most rows this bounds the page to 1,000 × 60 = 60,000 cells, besides the
 * heads.
 */
const MAX_SHEET_COLUMNS = 60
/** A file holds a long text once, however many cells show it. */
const LONGEST_CELL = 1_000
/**
 * Shared by letters, row numbers and the corner. Each adds the edge it sticks to, and the corner
 * lies a layer higher, as both others scroll beneath it.
 */
const HEAD = 'sticky bg-surface px-2 py-1 text-center font-normal text-faint text-xs'

export function SpreadsheetView({ name, blob, isCsv }: OfficeFile & { isCsv: boolean }) {
  // Only another blob is listed as a reason to read again, so the name and isCsv are expected to
  // change along with it.
  const { data: sheets, error } = useLoaded(() => readSheets(name, blob, isCsv), [blob], { live: false })
  // The index as text, since sheets are told apart by place and not by name. It is also the
  // table's key, so another sheet starts scrolled to its top left.
  const [chosen, setChosen] = useState('0')
  if (error !== undefined)
    return (
      <ViewerNote role="alert">This spreadsheet couldn't be shown here. Download it to open it.</ViewerNote>
    )
  if (!sheets) return <ViewerBusy>Reading the sheets…</ViewerBusy>
  // The choice outlives a change of file: with '3' chosen and only two sheets now, the last is
  // shown. Without a single sheet this is undefined, which the table's default turns into an empty
  // one.
  const sheet = sheets[Number(chosen)] ?? sheets.at(-1)
  return (
    <>
      {sheets.length > 1 && (
        <Tabs
          label="Sheets"
          size="sm"
          className="m-3 shrink-0"
          tabs={sheets.map(({ name }, index) => ({ id: String(index), label: name }))}
          value={chosen}
          onChange={setChosen}
        />
      )}
      <Table key={chosen} file={name} sheet={sheet} />
    </>
  )
}

function Table({ file, sheet: { name, rows } = { name: '', rows: [] } }: { file: string; sheet?: Sheet }) {
  const shown = rows.slice(0, MAX_SHEET_ROWS)
  // The widest of the shown rows counts, up to the bound. The 0 is needed for a sheet without
  // rows, where Math.max would otherwise give minus infinity.
  const width = Math.min(MAX_SHEET_COLUMNS, Math.max(0, ...shown.map(row => row.length)))
  // Also reached when there are rows but none of them has a cell.
  if (!width) return <ViewerNote>This sheet is empty.</ViewerNote>
  const columns = Array.from({ length: width }, (_, index) => index)
  // Looks at the whole rows, not at what is shown: 1,001 rows mean that there are more than the
  // 1,000 drawn, and one row of 61 cells is enough to count as cut.
  const isCut = rows.length > MAX_SHEET_ROWS || rows.some(row => row.length > MAX_SHEET_COLUMNS)
  return (
    <>
      <ScrollRegion aria-label={name || file} className="min-h-0 grow rounded-none">
        <table
          aria-label={`${file}, ${name}`}
          className="num border-separate border-spacing-0 bg-card text-compact [&_td]:border-line [&_td]:border-r [&_td]:border-b [&_th]:border-line [&_th]:border-r [&_th]:border-b"
        >
          <thead>
            <tr>
              <td className={mergeClasses(HEAD, 'top-0 left-0 z-2')} />
              {columns.map(column => (
                <th key={column} scope="col" className={mergeClasses(HEAD, 'top-0 z-1')}>
                  {columnLetters(column)}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {shown.map((row, index) => (
              <tr key={index}>
                <th scope="row" className={mergeClasses(HEAD, 'left-0 z-1')}>
                  {index + 1}
                </th>
                {columns.map(column => {
                  // Cut before it is used twice, as the cell's text and as its title. At worst the
                  // cells then hold 60 million characters, however often the file repeats a long
                  // one.
                  const text = cellText(row[column]).slice(0, LONGEST_CELL)
                  return (
                    <td
                      key={column}
                      title={text.length > 40 ? text : undefined}
                      className={mergeClasses(
                        'max-w-[320px] truncate px-2 py-1',
                        typeof row[column] === 'number' && 'text-right',
                      )}
                    >
                      {text}
                    </td>
                  )
                })}
              </tr>
            ))}
          </tbody>
        </table>
      </ScrollRegion>
      {isCut && (
        <p className="num shrink-0 border-line border-t px-4 py-2 text-center text-compact text-muted">
          Showing the first {shown.length.toLocaleString()} rows and {width} columns. Download to see the
          whole sheet.
        </p>
      )}
    </>
  )
}
