export type Cell = string | number | boolean | Date | null | undefined

/** What a spreadsheet shows in a cell. */
export function cellText(cell: Cell) {
  if (cell instanceof Date) return momentText(cell)
  // a sum carries digits that nobody sees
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
