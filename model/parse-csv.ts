import { cellText } from './csv'

/**
 * Rows of a text whose values stand between commas, or between what other programs write in their place; no more than
 * `most`, as a file of empty lines would fill the memory.
 */
export function parseCsv(text: string, most: number) {
  const delimiter = delimiterOf(text)
  const rows: string[][] = []
  let row: string[] = []
  let field = ''
  let isQuoted = false
  const endRow = () => {
    rows.push([...row, cellText(field)])
    row = []
    field = ''
  }
  for (let at = 0; at < text.length && rows.length < most; at++) {
    const letter = text[at] as string
    if (isQuoted) {
      if (letter !== '"') field += letter
      else if (text[at + 1] === '"') field += text[++at]
      else isQuoted = false
    } else if (letter === '"' && (!field || field === '=')) {
      // ="0012" keeps the zeros of a number in a spreadsheet
      field = ''
      isQuoted = true
    } else if (letter === delimiter) {
      row.push(cellText(field))
      field = ''
    } else if (letter === '\n' || letter === '\r') {
      if (letter === '\r' && text[at + 1] === '\n') at++
      endRow()
    } else field += letter
  }
  if (field || row.length) endRow()
  return rows
}

const LOOKED_AT = 60

/** The one that cuts most lines into equally many values: an address above the table may hold commas of its own. */
function delimiterOf(text: string) {
  const lines = text.split(/\r\n?|\n/, LOOKED_AT).map(line => line.replaceAll(/"[^"]*"/g, ''))
  const alike = (delimiter: string) => {
    const counts = new Map<number, number>()
    for (const line of lines) {
      const values = line.split(delimiter).length - 1
      if (values) counts.set(values, (counts.get(values) ?? 0) + 1)
    }
    // among equals, the one that makes more columns
    return Math.max(0, ...[...counts].map(([values, times]) => values * (times + 0.1)))
  }
  return [',', ';', '\t', '|'].reduce((best, next) => (alike(next) > alike(best) ? next : best))
}
