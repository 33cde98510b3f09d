import { strFromU8, unzipSync, zipSync } from 'fflate'
import { sumOf } from '../numbers'

/** What an office file may unfold to, so that whatever reads it has the memory and the time. */
export interface OfficeLimits {
  bytes: number
  /** of all sheets together, empty ones as well */
  cells: number
}

/**
 * Office files are ZIPs, and a small one can unfold to more than a machine holds, whatever it says of its sizes. Here
 * each part is unfolded as far as it says and no further.
 */
export function unfoldOffice(content: Uint8Array, most: number, isWanted = (_name: string) => true) {
  let size = 0
  return unzipSync(content, {
    filter({ name, originalSize }) {
      if (!isWanted(name)) return false
      size += originalSize
      if (size > most) throw new Error('An office file unfolds to too much.')
      return true
    },
  })
}

/** The same file with the sizes that it says, for readers that unfold all there is. */
export const foldOffice = (parts: Record<string, Uint8Array>) => zipSync(parts, { level: 0 })

/** A spreadsheet that can be read whole; fails for any other. */
export function soundWorkbook(content: Uint8Array, { bytes, cells }: OfficeLimits) {
  const parts = unfoldOffice(content, bytes)
  if (sumOf(Object.values(parts), part => extentOf(strFromU8(part, true))) > cells)
    throw new Error('A spreadsheet is too large.')
  return foldOffice(parts)
}

const ADDRESS = /<(?:\w+:)?row\b|(?<![\w:])r\s*=\s*["']([^"']*)/g

/** Every cell up to the last one is laid out, empty or not: a single value in the far corner would take all memory. */
function extentOf(part: string) {
  let [rows, lastRow, lastColumn] = [0, 0, 1]
  for (const [, address] of part.matchAll(ADDRESS)) {
    if (address === undefined) rows++
    else {
      if (address.includes('&')) throw new Error('A spreadsheet hides where its cells are.')
      const letters = /^\D*/.exec(address)?.[0] ?? ''
      const row = Number(address.slice(letters.length))
      if (!row) continue
      lastRow = Math.max(lastRow, row)
      lastColumn = Math.max(lastColumn, columnNumber(letters))
    }
  }
  return Math.max(rows, lastRow) * lastColumn
}

const columnNumber = (letters: string) =>
  [...letters].reduce((number, letter) => number * 26 + letter.charCodeAt(0) - 64, 0)
