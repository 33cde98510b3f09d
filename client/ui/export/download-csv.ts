/*
 * Joins the mark and the CSV text into a Blob and downloads it, adding .csv where the name lacks
 * it.
 */
import { CSV_MARK, csvText, type RowTable } from '../../../model/csv'
import { downloadBlob } from '../../core/open-file'

export function downloadCsv(name: string, table: RowTable) {
  const file = new Blob([CSV_MARK, csvText(table)], { type: 'text/csv;charset=utf-8' })
  downloadBlob(name.endsWith('.csv') ? name : `${name}.csv`, file)
}
