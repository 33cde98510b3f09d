import { encode } from 'uqr'
import { sumOf } from '../../model/numbers'

type Modules = boolean[][]

/** The dark and light modules of a text, the same on every device: a code that was printed once stays that one. */
export function encodeQr(text: string): Modules {
  const bytes = [...new TextEncoder().encode(text)]
  if (bytes.length > MOST_BYTES) throw new Error('Too long for a QR code')
  const masked = Array.from(
    { length: MASKS },
    (_, maskPattern) => encode(bytes, { ecc: 'M', boostEcc: false, border: 0, maskPattern }).data,
  )
  const scores = masked.map(penaltyOf)
  return masked[scores.indexOf(Math.min(...scores))] as Modules
}

const MASKS = 8
const MOST_BYTES = 2331

/** How hard cameras find it to read: long runs, blocks of one colour, and too much dark or light. */
export function penaltyOf(rows: Modules) {
  const columns = rows.map((_row, at) => rows.map(row => row[at] as boolean))
  const blocks = rows.flatMap((row, y) =>
    row.filter(
      (dark, x) => dark === row[x + 1] && dark === rows[y + 1]?.[x] && dark === rows[y + 1]?.[x + 1],
    ),
  )
  const dark = rows.flat().filter(Boolean).length
  const all = rows.length ** 2
  const uneven = Math.max(0, Math.ceil(Math.abs(20 * dark - 10 * all) / all) - 1)
  return sumOf([...rows, ...columns], runsOf) + 3 * blocks.length + 10 * uneven
}

function runsOf(line: boolean[]) {
  const runs =
    line
      .map(dark => (dark ? '#' : '.'))
      .join('')
      .match(/#{5,}|\.{5,}/g) ?? []
  return sumOf(runs, ({ length }) => length - 2)
}
