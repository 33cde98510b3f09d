import { normText } from '../../../model/words'

/** As many as anybody looks through; typing finds the others. */
const MOST_ROWS = 100

/** The first of those in whose words everything typed occurs. */
export function matching<Row>(rows: readonly Row[], typed: string, wordsOf: (row: Row) => string) {
  const parts = normText(typed).split(/\s+/)
  const found: Row[] = []
  for (const row of rows) {
    const words = wordsOf(row).toLowerCase()
    if (parts.every(part => words.includes(part))) found.push(row)
    if (found.length === MOST_ROWS) break
  }
  return found
}
