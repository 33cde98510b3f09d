/*
 * Shows a chart's data as a table that scrolls under a fixed header.
 */
import { ScrollRegion } from '../scroll-region'

/** The data behind a chart, written for reading. */
export interface ChartTable {
  cols: string[]
  /**
   * Cells follow the order of `cols`. Those past the last column aren't drawn, and missing ones
   * leave an empty cell.
   */
  rows: (string | number)[][]
}

/**
 * Indexes serve as keys, since column names and rows may repeat.
 */
export function ChartTableView({ table: { cols, rows }, label }: { table: ChartTable; label: string }) {
  return (
    <ScrollRegion aria-label={label} className="max-h-80">
      <table className="w-full text-compact">
        <thead className="sticky top-0 bg-card text-faint">
          <tr>
            {cols.map((col, index) => (
              <th key={index} scope="col" className={`py-2 font-medium ${sideOf(index)}`}>
                {col}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row, line) => (
            <tr key={line} className="border-line border-t">
              {cols.map((_, index) => (
                <td key={index} className={`py-2 ${sideOf(index)} ${index ? 'num' : ''}`}>
                  {row[index]}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </ScrollRegion>
  )
}

/**
 * Column 0 holds the names and stands left; the others hold figures and stand right.
 */
const sideOf = (column: number) => (column ? 'pl-4 text-right' : 'text-left')
