import { type DayOrder, dayOrderOf, withDayFirst } from '../../../model/day-order'
import type { PunchRow } from '../../../model/time/attendance'

interface Columns {
  who: RegExp
  day: RegExp
  in: RegExp
  out: RegExp
}

const COLUMNS: Columns = {
  who: /who|name|email|id/,
  day: /date|day/,
  in: /^in|(check|clock).?in|arriv/,
  out: /^out|(check|clock).?out|leav/,
}
const HEADER_WORD = /\b(name|e-?mail|who|id|date|day|in|out|(check|clock).?(in|out)|arriv\w*|leav\w*)\b/

/** The rows of a file of punches, from a spreadsheet or a fingerprint machine. */
export function readPunches(text: string): PunchRow[] {
  const lines = text
    .replace(/^\uFEFF/, '')
    .split(/\r?\n/)
    .filter(line => line.trim())
    .map(cellsOf)
  const first = (lines[0] ?? []).map(cell => cell.toLowerCase())
  // a person called Nasrin or Yasin is no heading, and nor is a line with a date or a time
  const hasHeader = first.some(cell => HEADER_WORD.test(cell)) && !first.some(cell => /\d[:/.-]\d/.test(cell))
  const column = (role: keyof Columns, usual: number) => {
    const found = hasHeader ? first.findIndex(cell => COLUMNS[role].test(cell)) : -1
    return found < 0 ? usual : found
  }
  const [who, day, came, left] = [column('who', 0), column('day', 1), column('in', 2), column('out', 3)]
  const rows = hasHeader ? lines.slice(1) : lines
  const order = dayOrderOf(rows.map(cells => cells[day] ?? ''))
  return rows.map(cells => ({
    who: cells[who] ?? '',
    day: isoDay(cells[day] ?? '', order),
    in: timeIn(cells[came] ?? ''),
    out: timeIn(cells[left] ?? ''),
  }))
}

/** Cells end at a comma, a semicolon or a tab, but not inside quotes. */
function cellsOf(line: string) {
  return [...`${line},`.matchAll(/ *("(?:[^"]|"")*"|[^,;\t]*) *[,;\t]/g)].map(([, cell = '']) =>
    cell.trim().replace(/^"|"$/g, '').replaceAll('""', '"').trim(),
  )
}

/** What isn't clearly a day is left for the service to refuse. */
function isoDay(cell: string, order: DayOrder) {
  const written = withDayFirst(cell, order) ?? ''
  const [, day, month, year] = /^(\d{1,2})[/.-](\d{1,2})[/.-](\d{4})$/.exec(written) ?? []
  return year ? `${year}-${month?.padStart(2, '0')}-${day?.padStart(2, '0')}` : cell
}

function timeIn(cell: string) {
  const [, hours, minutes, half = ''] = /(\d{1,2}):(\d{2})(?::\d{2})?\s*([ap])?\.?m?/i.exec(cell) ?? []
  if (!hours) return ''
  const isAfternoon = half.toLowerCase() === 'p'
  const ofDay = half ? (Number(hours) % 12) + (isAfternoon ? 12 : 0) : Number(hours)
  return `${String(ofDay).padStart(2, '0')}:${minutes}`
}
